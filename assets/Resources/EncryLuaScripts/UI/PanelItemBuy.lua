-- Sells a booster or a tool for gold: PurchaseId, onBought.
local Stock = require("UI.Level.Stock")
local Wares = require("UI.Shop.Wares")

local PanelItemBuy = Class(Panel)

function PanelItemBuy:OnEnterStart()
  local ui, sheets = self.ui, ConfManager.Instance
  self.way = self.data.PurchaseId:find("^Tool") and Shop.Ways.Tools or Shop.Ways.Boosters
  self.offer = sheets:LoadPurchaseInfoSheet():GetPurchaseInfoData(self.data.PurchaseId)
  Stock.ShowGoods(self, sheets:LoadBonusItemInfoSheet():GetBonusItemInfoData(self.offer.BonusId, 0))
  CommonFunctions.ShowOffer(self, self.offer, "UI_Common_Buy", "UI_Common_Later")
  Wares.ShowGold(self)
end

function PanelItemBuy:Buy() CommonFunctions.Buy(self, self.offer, self.Grant) end

function PanelItemBuy:Grant(offer, cause)
  Player():ReceiveBonus(offer.BonusId, cause)
  self:Answer("onBought")
end

return PanelItemBuy
