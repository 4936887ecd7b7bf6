-- Shows the goals when a level opens. Then they fly to their card, and the player can study the board. The dark layer
-- over the board (`_Veil`) fades slowly. It is gone when the board starts to accept moves, so that the player doesn't
-- try to move too early.
local Goals = require("UI.Level.Goals")

local LevelTarget = Class(Panel)
LevelTarget.Layer = "Notice"

local Seconds, GoalsHeight = 3.1, 220
local ReadSeconds, FlySeconds, CardScale = 1.6, 0.4, 0.25
-- Scale of the goals, and their distance from the top of the screen, when they must not cover the boards.
local AsideScale, AsideDrop = 0.5, 126

-- Returns true if the camera first shows other regions or boards. The goals must not cover them.
local function HasCameraTour()
  local scene = PuzzleGameMain.PuzzleScene
  return #scene.Boards > 1 or scene.CurrentBoard:GetSubRegionCount() > 1
end

function LevelTarget:OnEnterStart()
  self:ShowText(self.ui.Text_Title, "UI_Level_Collect")
  Goals.ShowInRow(self, self.ui.Transform_TransGoals, Levels.targets, GoalsHeight)
  if HasCameraTour() then
    self.ui.Transform_TransNotice:SetLocalScale(Vector3(AsideScale, AsideScale, 1))
    self.ui.Transform_TransNotice:SetLocalPosition(Vector3(0, self.object:Get(Rectangle):Size().y / 2 - AsideDrop, 0))
  end
  PlaySound("TargetAppear")
  self:After(ReadSeconds, self.FlyToCard)
  self:After(ReadSeconds + FlySeconds, self.OnFlightToCardEnded)
  self:After(Seconds, self.Close)
end

function LevelTarget:FlyToCard()
  local notice, card = self.ui.Transform_TransNotice:Object(), LevelInspectorManager.Instance.LevelTargetsPos[1]
  PlaySound("TargetDisappear")
  tweens.ScaleTo(notice, CardScale, FlySeconds)
  tweens.FadeTo(notice:Get(CanvasGroup), 0, FlySeconds):Eased(EaseKind.SineIn)
  tweens.MoveTo(notice, card:Position(), FlySeconds):Eased(EaseKind.SineIn)
end

function LevelTarget:OnFlightToCardEnded()
  for _, slot in ipairs(LevelInspectorManager.Instance.LevelTargetsPos) do
    if slot:Object():Active() then slot:Object():Child("_Icon"):Get(ClipPlayer):Play() end
  end
  tweens.FadeTo(self.object:Child("_Veil"):Get(Image), 0, Seconds - ReadSeconds - FlySeconds):Eased(EaseKind.Linear)
end

return LevelTarget
