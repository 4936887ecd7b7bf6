-- Shows what a won level has brought. All of it is paid already.
local Counters = require("UI.Home.Counters")

local SuccessPanel = Class(Panel)

local PrizeLead, PrizeSeconds = 0.2, 1 -- they appear as the last widget settles, and stay so long before they fly
local PrizeRoom, PrizeStep, PrizeSize = 740, 220, 0.95 -- four of them stand closer, and are smaller
local ManyCoins = 130 -- Ansel speaks of them at home, and else of the moves that were left: 15 of them bring some 110

function SuccessPanel:OnEnterStart()
  local ui, source = self.ui, GameLevelManager.GetLevelFromActivity()
  self:Show(ui.Text_Title, Levels.title)
  self:Say(ui.Text_Praise, "UI_Level_Won")
  self:Say(ui.Button_Continue, "UI_Common_Continue")
  local result, givesStar = ConstructManager.Instance.PuzzleResult, LevelSource.Of(source):GivesStar()
  local coins = result.RewardCoin
  result.GetManyCoin = coins >= ManyCoins
  self.coins = coins
  self:ShowGold()
  if not givesStar then self:Paint(ui.Image_Prize, "CoinLarge") end -- a gift would never open
  self:ShowRewards(source)
  Levels.brought = { stars = givesStar and 1 or 0, gold = coins }
  self:ClickOnce(ui.Button_Continue, self.Continue)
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

function SuccessPanel:Gold() return self.coins end

function SuccessPanel:ShowGold() self:Say(self.ui.Image_Coins, "UI_Level_Plus", self.coins - Counters.Awaited()) end

-- The widgets settle one after another. What they have brought comes out of a gift in the star's place, and lands where
-- the level's coins are counted. Each further tap shortens it.
function SuccessPanel:Continue()
  if self.showsPrizes then return self:Close() end
  if self.settling then return self:GoOn() end
  self.settling = true
  self.rewards:OnFlyAndHide()
  local widgets = self.widgets
  if not widgets:HasNews() then return self:Close() end
  local seconds = widgets:SettleSeconds()
  local brought = widgets:OnLevelSuccContinue(self.ui.Image_Prize:Place())
  self.prizesWon = brought and brought.RewardList
  self:After(seconds - (brought and PrizeLead or 0), self.GoOn)
end

function SuccessPanel:GoOn()
  if self.showsPrizes then return end -- he was faster
  if not self.prizesWon then return self:Close() end
  self:ShowPrizes(self.prizesWon)
  self:After(PrizeSeconds, function() Counters.Bring(self) end)
end

function SuccessPanel:ShowPrizes(items)
  local ui, gold = self.ui, Counters.GoldOf(items)
  Counters.Open(self, { gold = ui.Image_Coins:Object():Child("_Icon"), goods = ui.Button_Continue:Object() })
  self.coins = self.coins + gold
  Levels.brought.gold = self.coins
  self:ShowGold()
  self:Say(ui.Text_Praise, "UI_Prize_Title")
  tweens.FadeTo(ui.Image_Prize, 0, 0.2)
  PlaySound("GiftOpen")
  local step = math.min(PrizeStep, PrizeRoom / #items)
  for _, prize in ipairs(CommonFunctions.ShowPrizes(self, ui.Transform_TransPrizes:Object(), items, step, 0.2)) do
    tweens.ScaleTo(prize, PrizeSize * step / PrizeStep, 0.3)
  end
  self.showsPrizes = true
  self:SetShown(ui.Button_Outside, true)
  self:Click(ui.Button_Outside, self.Close)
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
