-- A pack that greets the player at home. Data: ProductID.
return Class(require("UI.Shop.OfferPanel"))
