-- The ways to Fenn's cart, and what he offers on them.
Shop = {}

local BeginnersEnd = 12 -- nobody is led to the shop before this level

local Pay, From = SensorsConstant.PaySource, AnalysisConstant.EShopSource

-- Why a player comes: how the reports call what he pays and where he enters, and which support pack is for who is short of it.
Shop.Ways = {
  Coins = { pay = Pay.click_shop, from = From.ConstructClickCoin },
  Offer = { pay = Pay.click_gifts, from = From.Sale },
  Moves = { pay = Pay.plus_five, from = From.Bankrupt, support = ActGiftType.Step },
  Boosters = { pay = Pay.buy_items, from = From.PropNotEnough, support = ActGiftType.PropOut },
  Tools = { pay = Pay.buy_items, from = From.LevelBuyItem, support = ActGiftType.PropIn },
  Lives = { pay = Pay.buy_lives, from = From.BuyLife, support = ActGiftType.Energy },
  TripWater = { pay = Pay.hawaii_times, from = From.BuyLife, support = ActGiftType.Energy },
}

local stalls = {} -- names of panels that sell

-- Whatever sells says so when it opens: nothing resets the way that the reports know. What the way leaves out they know already.
function Shop.Enter(panel, way)
  stalls[panel.name] = true
  if way.pay then SensorsAnalysisManager.Instance.PaySource = way.pay end
  if way.from then Trackers.EnterShop(way.from) end
end

-- Whether the player stands where something is sold, and so looks for what he has bought.
function Shop.IsOpen()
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

-- For who is short of gold: the support pack of that kind, or else the few goods that suit him.
function Shop.Help(way)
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

-- What is on offer now, with the second at which it ends: { buyId, ends, panel }.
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

-- Seconds for which the product is still on offer; none if it is not.
function Shop.TimeLeft(buyId)
  for _, offer in ipairs(Shop.Offers()) do
    if offer.buyId == buyId then return offer.ends - TimeUtility.GetTimeStamp() end
  end
end
