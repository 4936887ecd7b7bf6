-- Live events that sell something, as icons below the offers, while there is something left.
local GiftEvents = Class()

function GiftEvents.New(column)
  local known = GiftOnSaleManager.Instance:LoadGiftOnSaleActivityData() -- once: each call takes memory
  return setmetatable({ column = column, icons = {}, known = known }, GiftEvents)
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
    icon = GiftOnSaleManager.Instance:LoadGiftIconPrefab(record, self.column:Place())
    icon:Get(Button).Clicked:Add(function() Open(record) end)
    self.icons[id] = icon
  end
end

-- With every second: an event begins, ends or draws new goods while the player stands at home, too.
function GiftEvents:Refresh()
  local gifts = GiftOnSaleManager.Instance
  for _, record in ipairs(self.known and self.known.GiftActivityDatas or {}) do
    self:Show(record, record.Enable and gifts:GetActivityGift(record.GiftActivityId) ~= nil)
  end
  for id, icon in pairs(self.icons) do
    ActivityUtil.ActCloseTimeWriteTmp(id, icon:Child("_Time/TimeLeft"):Get(RichText))
  end
end

return GiftEvents
