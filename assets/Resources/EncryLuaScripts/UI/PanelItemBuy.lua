-- Sells a booster or a tool for gold, when the player has none left. Data: PurchaseId, onBought.
local Stock = require("UI.Level.Stock")
local Wares = require("UI.Shop.Wares")

local PanelItemBuy = Class(Panel)

function PanelItemBuy:OnEnterStart()
  local ui, sheets = self.ui, ConfManager.Instance
  self.way = self.data.PurchaseId:find("^Tool") and Shop.Ways.Tools or Shop.Ways.Boosters
  self.offer = sheets:LoadPurchaseInfoSheet():GetPurchaseInfoData(self.data.PurchaseId)
  self.goods = sheets:LoadBonusItemInfoSheet():GetBonusItemInfoData(self.offer.BonusId, 0)
  Stock.ShowItemDetails(self, self.goods)
  CommonFunctions.ShowOffer(self, self.offer, "UI_Common_Buy", "UI_Common_Later")
  Wares.ShowPlayersGoldInLevel(self)
  self:Listen("OnMainInfoChanged", self.CloseIfOwned)
end

-- Closes the panel if the player has the item now. Checks the player's stock and not the purchase, because the player
-- may have bought a pack with this item in the shop.
function PanelItemBuy:CloseIfOwned()
  if not self:IsOpen() or Player():GetUserItemQuantity(self.goods.ItemId) < 1 then return end
  self:Answer("onBought")
  self:Close()
end

function PanelItemBuy:BuyForGold() CommonFunctions.BuyForGold(self, self.offer, self.Grant) end

function PanelItemBuy:Grant(offer, cause) Player():ReceiveBonus(offer.BonusId, cause) end

return PanelItemBuy
