-- A star is seen to arrive at its counter, and to leave it for what it buys.
local StarFlight = {}

-- The counter's icon; the home's node names it.
StarFlight.counter = nil

-- What has left the counter for a quest that has not begun yet.
StarFlight.leaving = 0

-- The player pays when the quest's scene is over, or not at all if he chooses no style: his counter shows it from the start.
function StarFlight.StarsLeft()
  local quest = ConfManager.Instance:LoadQuestBaseInfoSheet():GetQuestBaseInfoData(QuestManager.Instance.CurrentProcessingQuest)
  return math.max(0, Player().Star - StarFlight.leaving - (quest and quest.StarCount or 0))
end

local Size = 1.9 -- in the middle of the screen, beside the counter's

-- Both inside a routine. The parent lies above all that the star passes.
local function Fly(parent, from, to, seconds, sizes)
  local star = StarFlight.counter:Copy(parent)
  star:Place():SetPosition(from)
  star:Place():SetLocalScale(Vector3(sizes[1], sizes[1], 1))
  tweens.ScaleTo(star, sizes[2], seconds)
  coroutine.yield(tweens.MoveTo(star, to, seconds):Eased(EaseKind.SineInOut))
  star:Destroy()
end

function StarFlight.Arrive(parent)
  local counter = StarFlight.counter
  PlaySound("StarFly")
  Fly(parent, parent:Place():Position(), counter:Place():Position(), 0.5, { Size, 1 })
  tweens.ScaleTo(counter, 1.25, 0.1):Repeated(2, true)
end

function StarFlight.Pay(parent, price)
  if IsNull(StarFlight.counter) then return end
  PlaySound("StarsConsume")
  Fly(parent, StarFlight.counter:Place():Position(), price:Place():Position(), 0.4, { 1, 0.7 })
end

return StarFlight
