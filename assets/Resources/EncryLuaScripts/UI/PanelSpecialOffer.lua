-- A special offer, which appears under certain conditions, such as three lost levels in a row or a new region of the
-- home. Data: the same as for OfferPanel, and onClose.
local PanelSpecialOffer = Class(require("UI.Shop.OfferPanel"))

function PanelSpecialOffer:OnExitComplete() self:Answer("onClose") end

return PanelSpecialOffer
