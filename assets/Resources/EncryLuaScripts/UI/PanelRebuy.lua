-- Delivers what was paid for but not delivered, because the game was killed or the connection was lost. Data: onFinish.
local Wares = require("UI.Shop.Wares")

local PanelRebuy = Class(Panel)

local function Helper() return Tessel.Vesmer.PayHelper.Instance end

-- Adds up the quantities, so that each item appears only once.
local function MergeItems(parts)
  local goods, places = {}, {}
  for _, item in ipairs(parts) do
    local place = places[item.ItemId] or #goods + 1
    places[item.ItemId] = place
    goods[place] = { ItemId = item.ItemId, Quantity = item.Quantity + (goods[place] and goods[place].Quantity or 0) }
  end
  return goods
end

function PanelRebuy:OnEnterStart()
  local ui = self.ui
  self:ShowText(ui.Text_Title, "UI_Rebuy_Title")
  self:ShowText(ui.Text_Words, "UI_Rebuy_Words")
  self:ShowText(ui.Button_Collect, "UI_Common_Collect")
  self:Click(ui.Button_Collect, self.Collect)
  self.goods, self.products = MergeItems(Helper():GetUnfinishedGoods()), Helper():GetUnfinishedProducts()
  Wares.ShowGoods(self, ui.Transform_TransGoods:Object(), self.goods, 900, 300)
end

function PanelRebuy:Collect()
  if self.isThere then return end
  self.isThere = true
  PurchaseFunctions.DeliverPaidPurchases()
  self:Close()
end

-- DeliverPaidPurchases has stored these goods as unseen prizes, to be shown later in the home scene. But the next panel shows
-- all of them now, so this removes them from that list.
function PanelRebuy:OnClosing()
  if not self.isThere then return self:Answer("onFinish") end
  for _, buyId in ipairs(self.products) do
    local product = Shop.Product(buyId)
    if product then UnseenPrizeList.Remove(product.BonusId, "IsBought") end
  end
  UIManager.Instance:Open("PanelDayOverBonus2", {
    items = self.goods,
    TitleId = "UI_Offer_Thanks",
    OnTotalFinish = function() self:Answer("onFinish") end,
  })
end

return PanelRebuy
