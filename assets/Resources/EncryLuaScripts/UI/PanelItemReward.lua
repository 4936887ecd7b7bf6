-- Shows a booster or tool that the player has just been given: ItemId, Quantity, onClose.
local Stock = require("UI.Level.Stock")

local PanelItemReward = Class(Panel)

function PanelItemReward:OnEnterStart()
  Stock.ShowGoods(self, self.data)
  self:Say(self.ui.Button_Collect, "UI_Common_Collect")
  self:Click(self.ui.Button_Collect, self.Close)
  self:Listen("OnClosePanel", self.Close)
  Player():BroadcastMainInfoChange()
  PlaySound("GiftOpen")
end

-- Early, so that the lesson goes on before anything else can be pressed.
function PanelItemReward:OnExitStart() self:Answer("onClose") end

return PanelItemReward
