-- Icons below the offers, for live events that sell something. An icon is shown as long as there is something left to buy.
local GiftEvents = Class()

function GiftEvents.New(column)
  -- Load this only once, because each call allocates memory.
  local known = GiftOnSaleManager.Instance:LoadGiftOnSaleActivityData()
  return setmetatable({ column = column, icons = {}, known = known, read = {}, left = {} }, GiftEvents)
end

local function Open(record)
  if not UIManager.CanClickStatic() then return end
  Trackers.ClickInteractionIcon(record.TraceIcon)
  UIManager.Instance:Open(record.GiftPanelType, { actId = record.GiftActivityId })
end

function GiftEvents:Show(record, isShown)
  local id = record.GiftActivityId
  local icon = self.icons[id]
  if isShown == (icon ~= nil) then return end
  if icon then
    icon:Destroy()
    self.icons[id] = nil
  else
    icon = GiftOnSaleManager.Instance:LoadGiftIconPrefab(record, self.column:GetTransform())
    icon:Get(Button).Clicked:Add(function() Open(record) end)
    self.icons[id] = icon
  end
end

-- Returns true if the event has something left to sell. The result is cached, because finding it out allocates memory.
-- The cache is updated when event.Misc has changed, which stores the event's goods and what the player has bought.
-- While event.Misc is empty, nothing is cached.
function GiftEvents:HasGoods(id)
  local events = ActivityManager.Instance
  if not events:IsActivityOpen(id) then return false end
  local event = events:GetActivity(id)
  if event.Misc == "" or event.Misc ~= self.read[id] then
    self.left[id] = GiftOnSaleManager.Instance:GetActivityGift(id) ~= nil
    self.read[id] = event.Misc
  end
  return self.left[id]
end

-- Called every second, because an event may begin, end or get new goods while the player is in the home scene.
function GiftEvents:Refresh()
  for _, record in ipairs(self.known and self.known.GiftActivityDatas or {}) do
    self:Show(record, record.Enable and self:HasGoods(record.GiftActivityId))
  end
  for id, icon in pairs(self.icons) do
    ActivityUtil.ActCloseTimeWriteTmp(id, icon:Child("_Time/TimeLeft"):Get(RichText))
  end
end

return GiftEvents
