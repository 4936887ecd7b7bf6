-- Prizes that were paid while nobody could see them. They wait until the home is calm, and the gold counter waits with them.
local UnseenPrizes = {}

-- None while it sleeps.
local function League() return LeagueManager.Instance end

function UnseenPrizes.IsOfLeague() return League() and League().HasUnseenPrize end

function UnseenPrizes.Gold() return Friends.UnseenGold + (League() and League().UnseenGold or 0) end

-- Gives whether there was one.
function UnseenPrizes.Show()
  if UnseenPrizes.IsOfLeague() then
    League():ShowUnseenPrize()
  elseif Friends.UnseenGold > 0 then
    Friends.ShowBonus()
  else
    return false
  end
  return true
end

return UnseenPrizes
