-- Fenn's offer for who has just lost, or opened a room, or run out of something. Data: as OfferPanel's, and onClose.
local PanelSpecialOffer = Class(require("UI.Shop.OfferPanel"))

function PanelSpecialOffer:OnExitComplete() self:Answer("onClose") end

return PanelSpecialOffer
