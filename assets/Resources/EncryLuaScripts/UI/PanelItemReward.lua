-- Shows a booster or tool that the player has just been given: ItemId, Quantity, onClose. Who has enough of them gets none,
-- and is only told what it does.
local Stock = require("UI.Level.Stock")

local PanelItemReward = Class(Panel)

function PanelItemReward:OnEnterStart()
  local isGift = self.data.Quantity > 0
  Stock.ShowGoods(self, self.data)
  if not isGift then self:Show(self.ui.Image_Item, "") end
  self:Say(self.ui.Button_Collect, isGift and "UI_Common_Collect" or "UI_Common_Ok")
  self:Click(self.ui.Button_Collect, self.Close)
  self:Listen("OnClosePanel", self.Close)
  Player():BroadcastMainInfoChange()
  PlaySound("GiftOpen")
end

-- Early, so that the lesson goes on before anything else can be pressed.
function PanelItemReward:OnExitStart() self:Answer("onClose") end

return PanelItemReward
