-- Shows the lives, and sells a refill for gold.
local LifeBuy = Class(Panel)
LifeBuy:SetBarVisibility("In")

-- A video takes about this long. If all lives are back before it ends, the player can't get the video's life.
local VideoSeconds = 60

function LifeBuy:OnEnterStart()
  local ui = self.ui
  self.way = Shop.Ways.Lives
  self.offer = ConfManager.Instance:LoadPurchaseInfoSheet():GetPurchaseInfoData("Life")
  self:ShowText(ui.Button_Ok, "UI_Common_Ok")
  self:Click(ui.Button_Ok, self.Close)
  CommonFunctions.ShowOffer(self, self.offer, "UI_Life_Refill", "UI_Life_Wait", { kind = "LifeReward", gain = 1,
    pay = function() Player():AddLife(1, TriggerEventPattern.Instance:AdReward()) end, isWanted = function() return Player():GetFullLifeTime() > VideoSeconds end })
  self:ShowText(ui.Button_Ask, "UI_Life_Ask")
  self:Click(ui.Button_Ask, function() self:OpenSubPopPanel("PanelFriends", { needsLives = true }) end)
  self:Listen("evtOnSwitchFacebookLifeButton", self.Refresh)
  Friends.Service():LoadFriendsSendAndRequestData()
  self:Listen("OnSecond", self.Refresh)
  self:Listen("OnMainInfoChanged", self.Refresh)
  self:Refresh()
end

function LifeBuy:Refresh()
  local ui, player = self.ui, Player()
  local infinite, full = player:IsInfiniteLifePeriod(), player:IsLifeFull()
  self:ShowText(ui.Text_Title, (infinite or player.LifeCount > 0) and "UI_Life_Title" or "UI_Life_Out")
  CommonFunctions.ShowLives(self, ui.Image_Heart)
  self:SetShown(ui.Image_LivesWait, Friends.HasRequestsToAnswer())
  local words = "UI_Life_Next"
  if infinite then words = "UI_Life_Endless" elseif full then words = "UI_Life_Full" end
  self:ShowText(ui.Text_Next, words, LifeClock.Text())
  ui.Button_Buy:Object():Parent():SetActive(not (infinite or full))
  self:SetShown(ui.Button_Ok, infinite or full)
end

function LifeBuy:Grant()
  Player():AddLifeToMax("Buy_Life") -- the cause's name in the analytics reports
  self.isBought = true
  local heart = self.ui.Image_Heart:Object()
  heart:Get(ClipPlayer):Stop() -- stop the heart's own animation, because the heart flies to its counter now
  self.prizes = { { card = heart, item = { ItemId = Tessel.Construct.UserInfoManager.ItemLife, Quantity = 1 } } }
end

function LifeBuy:BuyForGold() CommonFunctions.BuyForGold(self, self.offer, self.Grant) end

-- If the player closes the panel without buying, the game may show a special offer.
function LifeBuy:OnExitComplete()
  if self.data.directClosePanelShowSpecialOfferGift and not self.isBought then
    GiftOnSaleManager.Instance:SetDirectCloseLifeBuyPanelCondition()
  end
end

return LifeBuy
