-- Where what the player has won is seen to arrive. The home's node names the counters.
local Counters = { gold = nil, lives = nil }

-- None for what has no counter.
function Counters.Of(itemId)
  local items = Tessel.Construct.UserInfoManager
  local counter = itemId == items.ItemGold and Counters.gold or items.IsLifeItem(itemId) and Counters.lives or nil
  return not IsNull(counter) and counter or nil
end

return Counters
