-- Shows what the player has won in the level. All of it is already in the save.
local Counters = require("UI.Home.Counters")

local SuccessPanel = Class(Panel)
SuccessPanel.OpensNext = true

-- Seconds: how long before the end of the live events' animations the prizes appear, and how long they are shown before
-- they fly to their counters.
local PrizeLead, PrizeSeconds = 0.2, 2
-- Width of all prizes together, distance between two, and scale. Four prizes are closer together, and smaller.
local PrizeRoom, PrizeStep, PrizeSize = 740, 220, 0.95
-- In the home scene, the character Ansel comments on the win. If the player has got at least this many coins, Ansel
-- talks about the coins, otherwise about the moves that were left. For comparison: 15 moves that are left bring about
-- 110 coins.
local ManyCoins = 130

function SuccessPanel:OnEnterStart()
  local ui, source = self.ui, GameLevelManager.GetLevelFromActivity()
  self:Show(ui.Text_Title, Levels.title)
  self:ShowText(ui.Text_Praise, "UI_Level_Won")
  self:ShowText(ui.Button_Continue, "UI_Common_Continue")
  local result, givesStar = ConstructManager.Instance.PuzzleResult, LevelSource.Of(source):GivesStar()
  local coins = result.RewardCoin
  result.GetManyCoin = coins >= ManyCoins
  result.MovesLeft = Levels.movesLeft or result.MovesLeft
  self.coins = coins
  self:ShowGold()
  if not givesStar then self:Paint(ui.Image_Prize, "CoinLarge") end -- show a coin in place of the star
  self:ShowEventRewards(source)
  Levels.brought = { stars = givesStar and 1 or 0, gold = coins }
  self:ClickDebounced(ui.Button_Continue, self.Continue)
  self:After(0.35, function() PlaySound("StarAppear") end)

  self.widgets = ui.Transform_TransWidgets:Object():Get(StartLevelComponentHost)
  self.widgets:InitComponents(self, GameLevelManager.GetLevelFromScene(false), source)
  self.widgets:OnComponentHostEnterStart()
end

-- Some live events have rewards of their own in their levels, which are shown in place of the star.
function SuccessPanel:ShowEventRewards(source)
  self.rewards = self.ui.Transform_TransRewards:Object():Get(PanelPart)
  self.rewards:SetRewards(source)
  if not self.rewards:Object():Active() then return end
  self:SetShown(self.ui.Image_Prize, false)
  self.rewards:OnShow()
end

function SuccessPanel:Gold() return self.coins end

function SuccessPanel:ShowGold() self:ShowText(self.ui.Image_Coins, "UI_Level_Plus", self.coins - Counters.HiddenGold()) end

-- The components of live events first play their animations, one after another. Then the prizes from these events come
-- out of a gift, which replaces the star, and fly to their counters. Each further tap skips a part of this.
function SuccessPanel:Continue()
  if self.showsPrizes then return self:Close() end
  if self.settling then return self:ShowPrizesOrClose() end
  self.settling = true
  self.rewards:OnFlyAndHide()
  local widgets = self.widgets
  if not widgets:HasWinResultToShow() then return self:Close() end
  local seconds = widgets:RewardAnimationSeconds()
  local brought = widgets:OnLevelSuccContinue(self.ui.Image_Prize:GetTransform())
  self.prizesWon = brought and brought.RewardList
  self:After(seconds - (brought and PrizeLead or 0), self.ShowPrizesOrClose)
end

function SuccessPanel:ShowPrizesOrClose()
  if self.showsPrizes then return end -- the player has tapped, so the prizes are already shown
  if not self.prizesWon then return self:Close() end
  self:ShowPrizes(self.prizesWon)
  self:After(PrizeSeconds, function() Counters.FlyPrizesAndClose(self) end)
end

function SuccessPanel:ShowPrizes(items)
  local ui, gold = self.ui, Counters.GoldOf(items)
  Counters.Attach(self, { gold = ui.Image_Coins:Object():Child("_Icon"), goods = ui.Button_Continue:Object() })
  self.coins = self.coins + gold
  Levels.brought.gold = self.coins
  self:ShowGold()
  self:ShowText(ui.Text_Praise, "UI_Prize_Title")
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
  UpltvFunctions.PrepareVideoGift(true)
  SuccessPanelManager.Instance:OpenAfterSuccessPanel()
end

return SuccessPanel
