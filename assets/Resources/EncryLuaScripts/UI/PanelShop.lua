-- The shop: bundles of items at the top, and purses of gold below. Data: way, one of Shop.Ways.
local Wares = require("UI.Shop.Wares")

local PanelShop = Class(Panel)
PanelShop:SetBarVisibility("In", "Out", "Out", "Out")

local BundlesInRow = 4

local function ProductIdsOf(packType)
  local ids = {}
  for _, product in ipairs(ConfManager.Instance:LoadShopInfoSheet():GetShopDatasByPackType(packType)) do table.insert(ids, product.BuyId) end
  return ids
end

function PanelShop:OnEnterStart()
  local ui, purses = self.ui, ProductIdsOf("coins")
  Shop.RegisterSellingPanel(self, self.data.way or Shop.Ways.Coins)
  self:ShowText(ui.Text_Title, "UI_Shop_Title")
  self:ShowBundles()
  self:Listen("OnSecond", self.ShowBundles) -- an offer may end, and a slow store may answer at any time
  local cards = Wares.ShowProductRow(self, ui.Transform_TransPurses, purses, self.Buy)
  Wares.MakePriceGreen(self, cards[purses[1]])
  local best = cards[purses[#purses]]:Child("Best") -- the largest purse has the best price per coin
  best:SetActive(true)
  self:ShowText(best:GetTransform(), "UI_Offer_Best")
  Wares.ShowPlayersGoldInLevel(self)
  UpltvFunctions.OfferCoinsForVideo(self, ui.Button_Video)
end

-- Shows the bundles. The current offers come first, because they will end. The cards are only replaced if the list has
-- changed, because the player may be pressing one. New cards ignore presses until the player can have seen them.
function PanelShop:ShowBundles()
  local ids = {}
  for _, offer in ipairs(Shop.Offers()) do table.insert(ids, offer.buyId) end
  for _, id in ipairs(ProductIdsOf("bundles")) do table.insert(ids, id) end
  ids = { table.unpack(ids, 1, BundlesInRow) }
  if table.concat(ids, " ") == self.bundleIds then return end
  self.bundleIds = table.concat(ids, " ")
  for _, card in pairs(self.bundles or {}) do card:Destroy() end
  self.bundles = Wares.ShowProductRow(self, self.ui.Transform_TransBundles, ids, self.Buy)
end

function PanelShop:Buy(product) PurchaseFunctions.Instance:OnBuyProductByID(self.name, product.BuyId) end

return PanelShop
