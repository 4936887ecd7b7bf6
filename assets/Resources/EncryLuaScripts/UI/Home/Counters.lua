-- Where what the player has won is seen to arrive: it flies there, the counter bumps and sounds, and gold is counted up.
-- The node of a scene names its counters, and after a level the panel of its win.
-- New gold stands in the record at once. The counter waits with it until somebody has shown where it comes from, or until
-- the player has had the scene to himself for a second. This is the one account of what the counter does not show yet.
local UnseenPrizes = require("UI.Home.UnseenPrizes")

local Counters = {}

local FlySeconds, Apart, SmallAtLast = 0.45, 0.08, 0.4
local CountSeconds = 0.6
local Bump = 1.15
local Rest = 0.15 -- until the panel may go
local Bars = { gold = "RStatusBarStatus", lives = "RStatusBarStatus", faces = "RLeftBarStatus", goods = "RBottomBarStatus" }

local node
local known, awaited, arriving = 0, 0, 0 -- gold: as it was last seen, what of it is not counted yet, and how much of that comes now

-- counters: objects as gold, lives, faces for profile pictures, and goods for what helps in a level. The panel tells its
-- Gold, and shows it by ShowGold. unseen: what of it came before the counter was there. All that is awaited is forgotten
-- with its scene.
function Counters.Open(panel, counters, unseen)
  node, known, awaited, arriving = panel, panel:Gold(), unseen or 0, 0
  node.counters = counters
end

-- Also while their panel closes: what is on its way still lands.
local function AreThere() return node and not IsNull(node.object) end

local Items = Tessel.Construct.UserInfoManager
local function IsGold(itemId) return itemId == Items.ItemGold end

-- The counter's object, and its kind; none in a level.
function Counters.Of(itemId)
  if not AreThere() then return end
  local kind = Items.IsProfileItem(itemId) and "faces" or "goods"
  if IsGold(itemId) then kind = "gold" elseif Items.IsLifeItem(itemId) then kind = "lives" end
  if not node.counters[kind] then kind = "goods" end
  return node.counters[kind], kind
end

-- ---- Gold

function Counters.GoldOf(items)
  local gold = 0
  for _, item in ipairs(items) do
    if IsGold(item.ItemId) then gold = gold + item.Quantity end
  end
  return gold
end

-- By so much less than there is the counter shows.
function Counters.Awaited()
  if not AreThere() then return 0 end
  local gold = node:Gold()
  awaited = math.min(awaited + math.max(gold - known, 0), gold)
  known = gold
  return awaited
end

-- Passes over what has been counted already.
function Counters.Count(gold)
  gold = math.min(gold, Counters.Awaited() - arriving)
  if gold <= 0 then return end
  local counted = 0
  arriving = arriving + gold
  UIManager.Instance:SetReceiving("gold", true)
  tweens.Change(node.object, function() return 0 end, function(share)
    local more = math.floor(gold * share) - counted
    counted, arriving, awaited = counted + more, arriving - more, math.max(awaited - more, 0)
    if counted == gold then UIManager.Instance:SetReceiving("gold", arriving > 0) end
    node:ShowGold()
  end, 1, CountSeconds) -- of a share, for a tween's numbers are too coarse to end at every sum
end

-- Nobody has shown the rest, and nothing is on its way. What a prize has brought waits for that.
function Counters.Settle() Counters.Count(Counters.Awaited() - arriving - UnseenPrizes.Gold()) end

-- ---- Flights

-- gold: how much of it has come.
function Counters.Arrive(itemId, gold)
  PlaySound("GiftCollect")
  local counter = Counters.Of(itemId)
  if not counter then return Counters.Count(gold) end
  counter:Place():SetLocalScale(Vector3(1, 1, 1)) -- the one before may have left it in the middle of its bump
  tweens.ScaleTo(counter, Bump, 0.1):Replacing():Repeated(2, true)
  Counters.Count(gold)
end

-- The counter may still slide in, so the card follows it. Without one the card vanishes where it stands.
local function Fly(card, counter)
  if not counter then return tweens.ScaleTo(card, 0, FlySeconds) end
  local place, share = card:Place(), 0
  local start, size = place:Position(), place:LocalScale().x
  return tweens.Change(card, function() return share end, function(now)
    share = now
    if IsNull(counter) then return end
    place:SetPosition(start + (counter:Place():Position() - start) * share)
    local scale = size + (SmallAtLast - size) * share
    place:SetLocalScale(Vector3(scale, scale, 1))
  end, 1, FlySeconds)
end

-- All prizes that the panel shows, one after another. Then it closes. They arrive also when it has gone meanwhile.
function Counters.Bring(panel)
  local prizes, manager = panel.prizes, UIManager.Instance
  if not prizes then return panel:Close() end
  panel.prizes = nil
  for at, prize in ipairs(prizes) do
    local counter, kind = Counters.Of(prize.item.ItemId)
    if kind then panel[Bars[kind]] = "In" end
    local delay = (at - 1) * Apart
    Fly(prize.card, counter):Eased(EaseKind.SineIn):Delayed(delay)
    Panel.After(manager, delay + FlySeconds, function()
      if not IsNull(prize.card) then prize.card:SetActive(false) end
      Counters.Arrive(prize.item.ItemId, Counters.GoldOf({ prize.item }))
    end)
  end
  local rest = Rest + (node == panel and Counters.Awaited() > 0 and CountSeconds or 0) -- its own counter goes with it
  local lock = "Prizes" .. panel.object:Id()
  Panel.After(manager, FlySeconds + (#prizes - 1) * Apart + rest, function()
    manager:SetLock(lock, false)
    panel:Close()
  end)
  manager:SetLock(lock, true)
  manager:Arrange()
end

-- The goods that the panel shows are granted only now.
function Counters.Take(panel, grant)
  if panel.takes then return end
  panel.takes = true
  Guarded(grant)
  Counters.Bring(panel)
end

return Counters
