-- Sells the packs of a gift event, the cheapest first. In the names here, a pack is a parcel. Data: actId, the event's
-- id.
local Wares = require("UI.Shop.Wares")

local PanelActivityGift = Class(Panel)
PanelActivityGift:SetBarVisibility("In")

-- Returns the product ids of the packs, or nil if all are sold. Leaves out products that an update has removed from the
-- shop.
local function ProductIdsOfEvent(id)
  local drawn, known = GiftOnSaleManager.Instance:GetActivityGift(id), {}
  for _, buyId in ipairs(drawn or {}) do
    if Shop.Product(buyId) then table.insert(known, buyId) end
  end
  return drawn and known
end

function PanelActivityGift:OnEnterStart()
  local ui = self.ui
  Shop.RegisterSellingPanel(self, Shop.Ways.Offer)
  self.id = self.data.actId
  -- Close the panel when this event has nothing left to offer. Several events use this panel.
  self.object:Get(GoesWithEvent).EventId = self.id
  self:ShowText(ui.Text_Title, "UI_Parcels_Title")
  self:ShowText(ui.Text_About, "UI_Parcels_About")
  self:Listen("OnSecond", self.ShowTimeLeft)
  self:ShowTimeLeft()
  self:ShowParcels(ProductIdsOfEvent(self.id) or {})
end

function PanelActivityGift:ShowTimeLeft()
  local seconds = math.max(ActivityManager.Instance:GetSecondsToClose(self.id), 0)
  self:ShowText(self.ui.Image_Time, "UI_Offer_Ends", TimeUtility.FormatActivityRecTimeV2(seconds))
end

function PanelActivityGift:ShowParcels(products)
  self.parcels = {}
  for at = #products, 1, -1 do
    local buyId = products[at]
    SensorsAnalysisManager.Instance:PlayerPack(buyId, 0)
    local card = GameAssetManager.LoadPrefab("Prefabs/UIItem/Parcel"):Copy(self.ui.Transform_TransParcels:Object())
    card:Get(UIActivityGiftItem):InitShowActivityGift(buyId, function() self:Buy(buyId) end)
    card:Child("Picture"):Get(Image):SetSprite(Wares.PictureOf(Shop.Product(buyId)))
    Wares.ShowDiscount(self, card:Child("Stamp"):GetTransform(), Shop.Product(buyId))
    self:ShowText(card:Child("Sold"):Get(Rectangle), "UI_Parcels_Sold")
    self.parcels[buyId] = card
  end
  self:MarkSoldPacks(products)
  -- Update the cards when a purchase is complete. A slow store may answer at any time.
  self:Listen("OnMainInfoChanged", function() self:MarkSoldPacks(products) end)
end

-- Returns true if the panel has a card for each of these products. If the server's copy has replaced the save since the
-- panel opened, the event may have other products.
function PanelActivityGift:ShowsAll(products)
  for _, buyId in ipairs(products) do
    if not self.parcels[buyId] then return false end
  end
  return true
end

-- Marks the packs that are sold. Only one price is green: that of the cheapest pack that is left. Returns true if any
-- pack is left.
function PanelActivityGift:MarkSoldPacks(products)
  local data, sold, isGreen = ActivityManager.Instance:GetActivityMiscData(self.id), {}, false
  for _, item in ipairs(data and data.ActivityGiftItems or {}) do sold[item.giftProductId] = item.hasBuyGift end
  for _, buyId in ipairs(products) do
    local card, isSold = self.parcels[buyId], sold[buyId]
    card:Get(Button):SetInteractable(not isSold)
    card:Child("Sold"):SetActive(isSold)
    card:Child("Price"):SetActive(not isSold)
    self:Paint(card:Child("Price"):Get(Rectangle), (isSold or isGreen) and "ButtonTeal" or "ButtonGreen")
    isGreen = isGreen or not isSold
  end
  return isGreen
end

function PanelActivityGift:Buy(buyId)
  PurchaseFunctions.Instance:OnBuyProductByID(self.name, buyId, function(isBought)
    if not isBought or not self:IsOpen() then return end
    local left = ProductIdsOfEvent(self.id)
    if left and self:ShowsAll(left) then self:MarkSoldPacks(left) else self:Close() end
  end)
end

return PanelActivityGift
