-- A tap anywhere skips the last bonus, which turns the remaining moves into special pieces.
local PanelSkipLastBonus = Class(Panel)
PanelSkipLastBonus.Layer = "Notice"

function PanelSkipLastBonus:OnEnterStart()
  self:ShowText(self.ui.Image_Hint, "UI_Level_Skip")
  self:Click(self.ui.Button_Skip, function()
    LastBonusHelper.ForceSkip()
    self:Close()
  end)
end

return PanelSkipLastBonus
