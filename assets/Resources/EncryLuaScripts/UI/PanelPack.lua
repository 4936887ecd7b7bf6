-- A pack that is offered on the return to the home scene. Data: ProductID.
return Class(require("UI.Shop.OfferPanel"))
