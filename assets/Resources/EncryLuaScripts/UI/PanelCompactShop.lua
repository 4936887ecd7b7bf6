-- Offers a few products if the player doesn't have enough gold. Data: Packs and GoldPacks, two lists of product ids;
-- way, one of Shop.Ways.
local Wares = require("UI.Shop.Wares")

local PanelCompactShop = Class(Panel)
PanelCompactShop:SetBarVisibility("In")

function PanelCompactShop:OnEnterStart()
  local ui, data, goods = self.ui, self.data, {}
  Shop.RegisterSellingPanel(self, data.way)
  self:ShowText(ui.Text_Title, "UI_Shop_Title")
  self:ShowText(ui.Text_Words, "UI_Shop_Short")
  self:ShowText(ui.Button_More, "UI_Shop_More")
  self:Click(ui.Button_More, self.OpenFullShop)
  for _, ids in ipairs({ data.GoldPacks, data.Packs }) do
    for _, id in ipairs(ids) do table.insert(goods, id) end
  end
  local cards = Wares.ShowProductRow(self, ui.Transform_TransGoods, goods, self.Buy)
  Wares.MakePriceGreen(self, cards[goods[1]])
  Wares.ShowPlayersGoldInLevel(self)
end

-- Closes the panel after a purchase, so that the player can go on with what they wanted.
function PanelCompactShop:Buy(product)
  PurchaseFunctions.Instance:OnBuyProductByID(self.name, product.BuyId, function(isBought)
    if isBought then self:Close() end
  end)
end

function PanelCompactShop:OpenFullShop()
  self.wantsAll = true
  self:Close()
end

function PanelCompactShop:OnClosing()
  -- `way` is the reason for the visit to the shop, for analytics. It is empty here, because this panel has already
  -- stored the reason.
  if self.wantsAll then UIManager.Instance:Open("PanelShop", { way = {} }) end
end

return PanelCompactShop
