-- Tells that no move is left, and is gone when the pieces begin to whirl.
local PanelReshuffle = Class(Panel)
PanelReshuffle.Layer = "Notice"

function PanelReshuffle:OnEnterStart()
  self:Say(self.ui.Text_Title, "UI_Level_Reshuffle")
  self:After(SwitchConfiguration.Instance.ReShufflePanelTime - 0.25, self.Close)
end

return PanelReshuffle
