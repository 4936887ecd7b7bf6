-- Wanda, the driver, invites the player to the road trip.
local PanelTripInvitation = Class(Panel)

function PanelTripInvitation:OnEnterStart()
  local ui = self.ui
  self:ShowText(ui.Text_Title, "UI_Trip_Title")
  self:ShowText(ui.Text_About, "UI_Trip_About")
  self:ShowText(ui.Button_Go, "UI_Trip_Go")
  self:Click(ui.Button_Go, self.Go)
  self:Listen("OnSecond", self.ShowTimeLeft)
  self:ShowTimeLeft()
end

function PanelTripInvitation:ShowTimeLeft() ActivityUtil.ActCloseTimeWriteTmp(Trip.Id, self.ui.Text_Time) end

function PanelTripInvitation:Go()
  self:Close()
  Trip.OpenMap()
end

return PanelTripInvitation
