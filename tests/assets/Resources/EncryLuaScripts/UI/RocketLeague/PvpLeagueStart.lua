-- Panel that shows how many rockets the player still needs to qualify for the league.
local PvpLeagueStart = Class(Panel)

local Id = "Act_RocketLeague"

function PvpLeagueStart:OnEnterStart()
  local ui, count = self.ui, LeagueManager.Instance and LeagueManager.Instance.Progress or 0
  local needed = ActivityManager.Instance:GetTotalActivityGoalQuantity(Id)
  self:ShowText(ui.Text_Title, "UI_League_Title")
  self:ShowText(ui.Text_About, "UI_League_About")
  self:ShowText(ui.Button_Start, "UI_Common_START")
  self:Fill(ui.Image_Bar, math.min(count / needed, 1))
  self:ShowText(ui.Image_Bar, "UI_League_Progress", count, needed)
  self:Click(ui.Button_Start, self.Play)
  self:Listen("OnSecond", self.ShowTime)
  self:ShowTime()
end

function PvpLeagueStart:ShowTime() ActivityUtil.ActCloseTimeWriteTmp(Id, self.ui.Text_Time) end

function PvpLeagueStart:Play()
  self:Close()
  ActivityUtil.TryOpenStartLevel()
end

return PvpLeagueStart
