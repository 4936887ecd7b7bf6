-- Fenn's special offer, for a player who has lost a level, opened a room or run out of something. Data: the same as for
-- OfferPanel, and onClose.
local PanelSpecialOffer = Class(require("UI.Shop.OfferPanel"))

function PanelSpecialOffer:OnExitComplete() self:Answer("onClose") end

return PanelSpecialOffer
