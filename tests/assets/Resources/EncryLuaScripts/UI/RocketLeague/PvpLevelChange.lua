-- Panel that shows the player's promotion to a higher league. Data: NewLeagueId.
local PvpLevelChange = Class(Panel)

function PvpLevelChange:OnEnterStart()
  local ui, ladder = self.ui, ConfManager.Instance:LoadLeagueStateInfoSheet()
  local roof = ladder:GetLeagueStateInfoData(self.data.NewLeagueId)
  self:ShowText(ui.Text_Title, "UI_League_Higher")
  self:ShowText(ui.Text_About, "UI_League_Rises", Translate(roof.Name))
  self:ShowText(ui.Button_Continue, "UI_Common_Continue")
  self:Paint(ui.Image_Badge, roof.Atlas .. ":" .. roof.Icon)
  self:Click(ui.Button_Continue, self.Close)
  for _, sound in ipairs({ "LeagueChange", "Fireshow" }) do PlaySound(sound) end
end

-- The league's next season may already have begun. If so, this plays the story scene that introduces it.
function PvpLevelChange:OnExitComplete()
  if LeagueManager.Instance then LeagueManager.Instance:PlayStartPlot(false) end
end

return PvpLevelChange
