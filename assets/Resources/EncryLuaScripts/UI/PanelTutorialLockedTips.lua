-- A bubble above a locked booster or tool, which tells at which level it is unlocked. Data: button, level. The next touch
-- closes the bubble, and also has its usual effect.
local PanelTutorialLockedTips = Class(Panel)
PanelTutorialLockedTips.Layer = "Notice"

local Above = 150

function PanelTutorialLockedTips:OnEnterStart()
  local ui = self.ui
  local at = self.object:GetTransform():PointToLocal(self.data.button:GetTransform():Position())
  local tip, tail = ui.Image_Tip:Object():Get(Rectangle), ui.Image_Tail:Object():Get(Rectangle)
  local x = math.min(at.x, (self.object:Get(Rectangle):Size().x - tip:Size().x) / 2)
  tip:SetAnchoredPosition(Vector2(x, at.y + Above))
  tail:SetAnchoredPosition(tail:AnchoredPosition() + Vector2(at.x - x + 20, 0))
  self:ShowText(ui.Text_Words, "UI_Level_Locked", self.data.level)
  self.opened = Clock.Frame()
  self:Listen("OnClosePanel", self.Close)
  self:After(ReadingTime(ui.Text_Words:Text()), self.Close)
end

-- Closes the panel at the next tap. A quick tap is pressed and released in the same frame, so the tap that has opened
-- this panel can still count as pressed. Ignore it.
function PanelTutorialLockedTips:Update()
  if Pointers.WasPressed() and Clock.Frame() > self.opened then self:Close() end
end

return PanelTutorialLockedTips
