-- Celebrates a won level until the player taps, at most 1.6 seconds. Then the last bonus starts, which turns the
-- remaining moves into special pieces.
local LevelComplete = Class(Panel)
LevelComplete.Layer = "Notice"

function LevelComplete:OnEnterStart()
  self:ShowText(self.ui.Text_Title, "UI_Level_Win")
  PlaySound("LevelWin")
  Levels.movesLeft = PuzzleGameMain.Instance.Level:GetLimitCounter() -- the last bonus uses them up
  GamePuzzleEffect.PlayEffect("FX_LevelWin", Vector3(0, 0, 0), 3)
  self:Click(self.ui.Button_Skip, self.Close)
  self:After(1.6, self.Close)
end

function LevelComplete:OnExitComplete()
  if GameMain.Instance then GameMain.Instance:StartLastBonus() end
end

return LevelComplete
