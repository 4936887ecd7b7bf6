-- Tells the player that there is no possible move. It closes just before the pieces are shuffled.
local PanelReshuffle = Class(Panel)
PanelReshuffle.Layer = "Notice"

function PanelReshuffle:OnEnterStart()
  self:ShowText(self.ui.Text_Title, "UI_Level_Reshuffle")
  self:After(SwitchConfiguration.Instance.ReShufflePanelTime - 0.25, self.Close)
end

return PanelReshuffle
