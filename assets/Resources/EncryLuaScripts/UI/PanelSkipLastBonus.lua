-- A tap anywhere ends the last bonus, but not one that was meant for the praise before it.
local PanelSkipLastBonus = Class(Panel)
PanelSkipLastBonus.Layer = "Notice"

function PanelSkipLastBonus:OnEnterStart()
  local began = Clock.Time()
  self:Say(self.ui.Image_Hint, "UI_Level_Skip")
  self:Click(self.ui.Button_Skip, function()
    if not Panel.IsSeen(began) then return end
    LastBonusHelper.ForceSkip()
    self:Close()
  end)
end

return PanelSkipLastBonus
