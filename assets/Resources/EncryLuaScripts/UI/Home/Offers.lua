-- What is on offer, as icons below the counters, each with its time. What has no room there waits in Fenn's cart.
local Offers = Class()

local Most = 3

function Offers.New(panel, column) return setmetatable({ panel = panel, column = column, icons = {}, shown = "" }, Offers) end

function Offers:Add(picture, onClick)
  local object = GameAssetManager.LoadPrefab("Prefabs/UI/Home/MainIcon"):Copy(self.column)
  object:Child("_Icon/Picture"):Get(Image):SetSprite(GameAssetManager.LoadSprite("UIIcons/" .. picture))
  local icon = object:Get(UIMainIconItem)
  icon:InitButton(function()
    if UIManager.CanClickStatic() then onClick() end
  end)
  table.insert(self.icons, icon)
  return icon
end

function Offers:AddOffer(offer)
  self:Add(Shop.Product(offer.buyId).Icon, function()
    UIManager.Instance:Open(offer.panel, { ProductID = offer.buyId, LevelBoostTipsItemId = offer.itemId, isAsked = true })
  end):SetTimeEndStamp(offer.ends)
end

-- Made anew only when something has come or gone.
function Offers:Refresh()
  local offers, names = Shop.Offers(), ""
  for _, offer in ipairs(offers) do names = names .. offer.buyId .. offer.ends .. " " end
  if names == self.shown then return end
  self.shown = names
  for _, icon in ipairs(self.icons) do icon:Object():Destroy() end
  self.icons = {}
  for at = 1, math.min(#offers, Most) do self:AddOffer(offers[at]) end
  if #offers > Most then
    local cart = self:Add("Shop/Cart", function() UIManager.Instance:Open("PanelShop", { way = Shop.Ways.Offer }) end)
    self.panel:SetShown(cart:Object():Child("_Time"):Place(), false)
  end
  self:Tick()
end

function Offers:Tick()
  local isOver = false
  for at, icon in ipairs(self.icons) do
    if at <= Most then icon:UpdateRecTime(function() isOver = true end) end
  end
  if isOver then self:Refresh() end
end

return Offers
