-- Fenn's handcart: goods knotted into cloth above, purses of coins below. Data: way, of Shop.Ways.
local Wares = require("UI.Shop.Wares")

local PanelShop = Class(Panel)
PanelShop:WantBars("In", "Out", "Out", "Out")

local BundlesInRow = 4

local function ProductsOf(packType)
  local ids = {}
  for _, product in ipairs(ConfManager.Instance:LoadShopInfoSheet():GetShopDatasByPackType(packType)) do table.insert(ids, product.BuyId) end
  return ids
end

function PanelShop:OnEnterStart()
  local ui, purses = self.ui, ProductsOf("coins")
  Shop.Enter(self, self.data.way or Shop.Ways.Coins)
  self:Say(ui.Text_Title, "UI_Shop_Title")
  self:ShowBundles()
  self:Listen("OnSecond", self.ShowBundles) -- an offer ends, and a slow store answers when it likes
  local cards = Wares.ShowRow(self, ui.Transform_TransPurses, purses, self.Buy)
  Wares.MakeGreen(self, cards[purses[1]])
  local best = cards[purses[#purses]]:Child("Best") -- the larger, the cheaper
  best:SetActive(true)
  self:Say(best:Place(), "UI_Offer_Best")
  Wares.ShowGold(self)
  UpltvFunctions.OfferCoins(self, ui.Button_Video)
end

-- What is on offer goes first, for it will be gone. Cards stay as long as there are no others: one may just be pressed. New ones
-- are deaf until they were seen.
function PanelShop:ShowBundles()
  local ids = {}
  for _, offer in ipairs(Shop.Offers()) do table.insert(ids, offer.buyId) end
  for _, id in ipairs(ProductsOf("bundles")) do table.insert(ids, id) end
  ids = { table.unpack(ids, 1, BundlesInRow) }
  if table.concat(ids, " ") == self.bundleIds then return end
  self.bundleIds = table.concat(ids, " ")
  for _, card in pairs(self.bundles or {}) do card:Destroy() end
  self.bundles = Wares.ShowRow(self, self.ui.Transform_TransBundles, ids, self.Buy)
end

function PanelShop:Buy(product) PurchaseFunctions.Instance:OnBuyProductByID(self.name, product.BuyId) end

return PanelShop
