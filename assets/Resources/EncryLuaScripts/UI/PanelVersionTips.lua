-- Sends the player to the store, for a newer version of the game. Data: isForced, onClose. If isForced is set, the player
-- can't refuse.
local PanelVersionTips = Class(Panel)

function PanelVersionTips:OnEnterStart()
  local ui, forced = self.ui, self.data.isForced
  self:ShowText(ui.Text_Title, "UI_Version_Title")
  self:ShowText(ui.Text_Content, forced and "UI_Version_Force" or "UI_Version_Suggest")
  self:ShowText(ui.Button_Update, "UI_Version_Update")
  self:SetShown(ui.Button_Close, not forced)
  self:Click(ui.Button_Update, self.GoToStore)
end

function PanelVersionTips:GoToStore()
  FetchVersionHelper.Instance:ClickUpdate(self.data.isForced == true, function() self:OnBack() end)
end

function PanelVersionTips:OnBack() return not self.data.isForced and Panel.OnBack(self) end

function PanelVersionTips:OnExitComplete() self:Answer("onClose") end

return PanelVersionTips
