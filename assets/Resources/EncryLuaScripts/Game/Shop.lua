-- Opens the shop, and lists the current offers.
Shop = {}

local BeginnersEnd = 12 -- players below this level aren't sent to the shop

local Pay, From = SensorsConstant.PaySource, AnalysisConstant.EShopSource

-- The reasons why a player comes to the shop. `pay` and `from` are the names of the purchase and of the entrance in the
-- analytics reports. `support` is the kind of support pack that Shop.OfferMoreGold offers first.
Shop.Ways = {
  Coins = { pay = Pay.click_shop, from = From.ConstructClickCoin },
  Offer = { pay = Pay.click_gifts, from = From.Sale },
  Moves = { pay = Pay.plus_five, from = From.Bankrupt, support = ActGiftType.Step },
  Boosters = { pay = Pay.buy_items, from = From.PropNotEnough, support = ActGiftType.PropOut },
  Tools = { pay = Pay.buy_items, from = From.LevelBuyItem, support = ActGiftType.PropIn },
  Lives = { pay = Pay.buy_lives, from = From.BuyLife, support = ActGiftType.Energy },
  TripWater = { pay = Pay.hawaii_times, from = From.BuyLife, support = ActGiftType.Energy },
}

local stalls = {} -- names of all panels that sell something

-- Call this when a panel that sells something opens. It stores for the analytics reports why the player has opened the
-- panel. The stored values are never reset: a field that is missing in `way` keeps its last value.
function Shop.RegisterSellingPanel(panel, way)
  stalls[panel.name] = true
  if way.pay then SensorsAnalysisManager.Instance.PaySource = way.pay end
  if way.from then Trackers.EnterShop(way.from) end
end

-- Returns true if a panel that sells something is open. Bought goods are then shown at once, because the player is
-- waiting for them.
function Shop.IsSellingPanelOpen()
  for name in pairs(stalls) do
    if UIManager.Instance:Find(name) then return true end
  end
  return false
end

function Shop.Product(buyId) return ConfManager.Instance:LoadShopInfoSheet():GetShopInfoData(buyId) end

local function Copy(list)
  local copy = {}
  for _, id in ipairs(list or {}) do copy[#copy + 1] = id end
  return copy
end

-- Call this when the player doesn't have enough gold. Opens the support pack of this kind, or else a few suitable
-- products, or else the whole shop.
function Shop.OfferMoreGold(way)
  if Player().Info.Level < BeginnersEnd then return CommonFunctions.ShowTip("UI_Coin_Need") end
  local bonusId = way.support and GiftOnSaleManager.Instance:GetPopGift(way.support) or -1
  local support = bonusId > 0 and ConfManager.Instance:LoadShopInfoSheet():GetShopInfoDataByBonusId(bonusId)
  if support then return UIManager.Instance:Open("PanelSpecialOffer", { ProductID = support.BuyId, way = way }) end
  local goods = {}
  CompactShopManager.Instance:CheckAndShowCompactStore(function(suits)
    goods = { Packs = Copy(suits.Packs), GoldPacks = Copy(suits.GoldPacks), way = way }
  end)
  if goods.GoldPacks and #goods.GoldPacks > 0 then return UIManager.Instance:Open("PanelCompactShop", goods) end
  UIManager.Instance:Open("PanelShop", { way = way })
end

-- Returns the current offers: { buyId, ends, panel }. `ends` is the time at which the offer ends, in seconds.
function Shop.Offers()
  local packs, gifts, now, offers = PackPushManager.Instance, GiftOnSaleManager.Instance, TimeUtility.GetTimeStamp(), {}
  if packs.ShowedPack ~= "" and packs:GetTimeLeft() > 0 then
    offers[1] = { buyId = packs.ShowedPack, ends = now + packs:GetTimeLeft(), panel = "PanelPack" }
  end
  local support, seconds = gifts:GetStayingPopGift()
  if support then table.insert(offers, { buyId = support.BuyId, ends = now + seconds, panel = "PanelSpecialOffer" }) end
  for _, gift in ipairs(gifts.ShowIconSpecialOfferGifts) do
    table.insert(offers, { buyId = gift.ShopBuyId, ends = gift.StayTimeEndStamp, panel = "PanelSpecialOffer" })
  end
  return offers
end

-- Returns for how many seconds the product is still on offer, or nil if it isn't.
function Shop.TimeLeft(buyId)
  for _, offer in ipairs(Shop.Offers()) do
    if offer.buyId == buyId then return offer.ends - TimeUtility.GetTimeStamp() end
  end
end
