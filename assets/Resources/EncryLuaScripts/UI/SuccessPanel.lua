-- Shows what a won level has brought. All of it is paid already.
local SuccessPanel = Class(Panel)

function SuccessPanel:OnEnterStart()
  local ui, source = self.ui, GameLevelManager.GetLevelFromActivity()
  self:Show(ui.Text_Title, Levels.title)
  self:Say(ui.Text_Praise, "UI_Level_Won")
  self:Say(ui.Button_Continue, "UI_Common_Continue")
  self:Say(ui.Image_Coins, "UI_Level_Plus", ConstructManager.Instance.PuzzleResult.RewardCoin)
  if GameLevelManager.GetLevelType() ~= "normal" then self:Paint(ui.Image_Prize, "GiftLarge") end -- those give no star
  self:Click(ui.Button_Continue, self.Continue)
  self:After(0.35, function() PlaySound("StarAppear") end)

  self.widgets = ui.Transform_TransWidgets:Object():Get(StartLevelComponentHost)
  self.widgets:InitComponents(self, GameLevelManager.GetLevelFromScene(false), source)
  self.widgets:OnComponentHostEnterStart()
end

function SuccessPanel:Continue()
  if self.settling then return end
  self.settling = true
  local brought = self.widgets:OnLevelSuccContinue(self.ui.Image_Prize:Place())
  self:After(brought and brought.DelayTime + self.widgets.ComponentSettleCloseDelay or 0, self.Close)
end

function SuccessPanel:OnBack()
  self:Continue()
  return true
end

-- Pendants that bring nothing are not waited for, and their host's timer would end with the panel.
function SuccessPanel:OnExitStart() self.widgets:CloseComponents() end

function SuccessPanel:OnExitComplete() SuccessPanelManager.Instance:OpenAfterSuccessPanel() end

return SuccessPanel
