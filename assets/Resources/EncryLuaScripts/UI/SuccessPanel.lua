-- Shows what a won level has brought. All of it is paid already.
local SuccessPanel = Class(Panel)

local PrizeLead, PrizeSeconds = 0.3, 1.8 -- they appear as the last widget settles, and stay so long
local ManyCoins = 130 -- Ansel speaks of them at home, and else of the moves that were left: 15 of them bring some 110

function SuccessPanel:OnEnterStart()
  local ui, source = self.ui, GameLevelManager.GetLevelFromActivity()
  self:Show(ui.Text_Title, Levels.title)
  self:Say(ui.Text_Praise, "UI_Level_Won")
  self:Say(ui.Button_Continue, "UI_Common_Continue")
  local result, givesStar = ConstructManager.Instance.PuzzleResult, LevelSource.Of(source):GivesStar()
  local coins = result.RewardCoin
  result.GetManyCoin = coins >= ManyCoins
  self:Say(ui.Image_Coins, "UI_Level_Plus", coins)
  if not givesStar then self:Paint(ui.Image_Prize, "GiftLarge") end
  self:ShowRewards(source)
  Levels.brought = { stars = givesStar and 1 or 0, gold = coins }
  self:Click(ui.Button_Continue, self.Continue)
  self:After(0.35, function() PlaySound("StarAppear") end)

  self.widgets = ui.Transform_TransWidgets:Object():Get(StartLevelComponentHost)
  self.widgets:InitComponents(self, GameLevelManager.GetLevelFromScene(false), source)
  self.widgets:OnComponentHostEnterStart()
end

-- Some events have levels that bring things of their own, and these stand in the star's place.
function SuccessPanel:ShowRewards(source)
  self.rewards = self.ui.Transform_TransRewards:Object():Get(PanelPart)
  self.rewards:SetRewards(source)
  if not self.rewards:Object():Active() then return end
  self:SetShown(self.ui.Image_Prize, false)
  self.rewards:OnShow()
end

-- The widgets settle one after another, and what they have brought shows in the star's place.
function SuccessPanel:Continue()
  if self.settling then return end
  self.settling = true
  self.rewards:OnFlyAndHide()
  local widgets = self.widgets
  local count = widgets.PendantRoot:Object():ChildCount()
  if count == 0 then return self:Close() end
  local brought = widgets:OnLevelSuccContinue(self.ui.Image_Prize:Place())
  local seconds = count * widgets.ComponentSettleDelay + widgets.ComponentSettleCloseDelay
  if brought then
    self:After(seconds - PrizeLead, function() self:ShowPrizes(brought.RewardList) end)
    seconds = seconds + PrizeSeconds
  end
  self:After(seconds, self.Close)
end

function SuccessPanel:ShowPrizes(items)
  self:SetShown(self.ui.Image_Coins, false)
  self:SetShown(self.ui.Button_Continue, false)
  PlaySound("GiftCollect")
  for _, prize in ipairs(CommonFunctions.ShowPrizes(self, self.ui.Transform_TransPrizes:Object(), items, 200, 0.2)) do
    tweens.ScaleTo(prize, 0.8, 0.3)
  end
end

function SuccessPanel:OnBack()
  self:Continue()
  return true
end

function SuccessPanel:OnExitStart() self.widgets:CloseComponents() end

function SuccessPanel:OnExitComplete()
  UpltvFunctions.LeaveLevel(true)
  SuccessPanelManager.Instance:OpenAfterSuccessPanel()
end

return SuccessPanel
