-- Sells a booster or a tool for gold: PurchaseId, onBought.
local Stock = require("UI.Level.Stock")

local PanelItemBuy = Class(Panel)

function PanelItemBuy:OnEnterStart()
  local ui, sheets = self.ui, ConfManager.Instance
  self.offer = sheets:LoadPurchaseInfoSheet():GetPurchaseInfoData(self.data.PurchaseId)
  local goods = sheets:LoadBonusItemInfoSheet():GetBonusItemInfoData(self.offer.BonusId, 0)
  self:Say(ui.Text_Title, self.offer.Name)
  UIWidgetHelper.LoadItemIcon(ui.Image_Item, goods.ItemId)
  self:Say(ui.Image_Item, "UI_Level_Times", goods.Quantity)
  self:Show(ui.Text_About, Stock.About(goods.ItemId))
  self:Say(ui.Button_Buy, "UI_Common_Buy")
  self:Show(ui.Text_Price, self.offer.GoldCost)
  self:Show(ui.Image_Gold, Player().Gold)
  self:SetShown(ui.Image_Gold, PuzzleGameMain.IsGamePlaying) -- the home has a counter of its own
  self:Click(ui.Button_Close, self.Close)
  self:Click(ui.Button_Buy, self.Buy)
end

function PanelItemBuy:Buy()
  if not CommonFunctions.CostGold(self.offer.GoldCost, true) then return end
  Player():ReceiveBonus(self.offer.BonusId, TriggerEventPattern.Instance:GoldBuyReward(tostring(self.offer.BonusId)))
  Player():SaveData()
  PlaySound("UI_goldPurchase")
  self:Close()
  self:Answer("onBought")
end

return PanelItemBuy
