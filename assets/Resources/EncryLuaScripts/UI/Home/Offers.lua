-- What is on offer, as icons below the counters, each with its time. What has no room there waits in Fenn's cart.
local Offers = Class()

local Most, Places = 3, 4

-- events: the column below, of live events.
function Offers.New(panel, column, events)
  return setmetatable({ panel = panel, column = column, events = events, icons = {}, timed = 0, shown = "" }, Offers)
end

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
    local advised = GameLevelManager.Instance:GetLevelBoostTipsItemId() -- he may have come further since the offer came
    UIManager.Instance:Open(offer.panel, { ProductID = offer.buyId, LevelBoostTipsItemId = advised })
  end):SetTimeEndStamp(offer.ends)
end

-- Icons that fit above the play button, without those of live events.
function Offers:Room() return Places - self.events:ChildCount() end

-- Made anew only when something has come or gone.
function Offers:Refresh()
  local offers, room = Shop.Offers(), self:Room()
  local names = room .. " "
  for _, offer in ipairs(offers) do names = names .. offer.buyId .. offer.ends .. " " end
  self.pack = PackPushManager.Instance.ShowedPack
  if names == self.shown then return end
  self.shown, self.room = names, room
  for _, icon in ipairs(self.icons) do icon:Object():Destroy() end
  self.icons = {}
  self.timed = #offers <= math.min(Most, room) and #offers or math.max(0, math.min(Most, room - 1))
  self.ends = {}
  for at = 1, self.timed do
    self:AddOffer(offers[at])
    self.ends[at] = offers[at].ends
  end
  if self.timed < #offers then
    local cart = self:Add("Shop/Cart", function() UIManager.Instance:Open("PanelShop", { way = Shop.Ways.Offer }) end)
    self.panel:SetShown(cart:Object():Child("_Time"):Place(), false)
  end
  self:Tick()
end

function Offers:Tick()
  local now, isOver = TimeUtility.GetTimeStamp(), false
  for at = 1, self.timed do
    self.icons[at]:UpdateRecTime(nil) -- a function made for each second would take memory
    isOver = isOver or self.ends[at] <= now
  end
  -- A pushed pack is on sale before its window comes.
  if isOver or self:Room() ~= self.room or PackPushManager.Instance.ShowedPack ~= self.pack then self:Refresh() end
end

return Offers
