-- Icons of the current offers, below the counters, with the time that is left. If there are too many, the last icon opens
-- the shop, which has them all.
local Offers = Class()

local Most, Places = 3, 4

-- column: the object that gets the icons of the offers. events: the object below it, with the icons of live events.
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
    -- The recommended item depends on the next level. This may be another one than when the offer began, so look the
    -- item up now.
    local advised = GameLevelManager.Instance:GetLevelBoostTipsItemId()
    UIManager.Instance:Open(offer.panel, { ProductID = offer.buyId, LevelBoostTipsItemId = advised })
  end):SetTimeEndStamp(offer.ends)
end

-- Returns how many icons fit between the counters and the play button, beside those of live events.
function Offers:FreePlaceCount() return Places - self.events:ChildCount() end

-- Creates all icons again if an offer has begun or ended, or if there is more or less room.
function Offers:Refresh()
  local offers, room = Shop.Offers(), self:FreePlaceCount()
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
    self.panel:SetShown(cart:Object():Child("_Time"):GetTransform(), false)
  end
  self:Tick()
end

function Offers:Tick()
  local now, isOver = TimeUtility.GetTimeStamp(), false
  for at = 1, self.timed do
    self.icons[at]:UpdateRecTime(nil) -- pass no callback, because a new function every second would allocate memory
    isOver = isOver or self.ends[at] <= now
  end
  -- PackPushManager changes ShowedPack when a new pack goes on sale, shortly before the pack's panel opens. The icons
  -- must be updated then.
  if isOver or self:FreePlaceCount() ~= self.room or PackPushManager.Instance.ShowedPack ~= self.pack then self:Refresh() end
end

return Offers
