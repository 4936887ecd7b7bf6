-- A pack that greets the player at home. Data: ProductID; isAsked when it was opened by hand.
local PanelPack = Class(require("UI.Shop.OfferPanel"))

function PanelPack:OnExitComplete()
  if not self.data.isAsked then PopPanelManager.Instance:ShowNextPanel() end
end

return PanelPack
