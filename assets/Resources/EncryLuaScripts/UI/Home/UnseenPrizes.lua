-- Prizes that nobody could see yet. They wait until the home is calm. The gold counter waits with what was paid already: it
-- asks for that when it begins or settles, and in between keeps its own account.
local UnseenPrizes = {}

-- None while it sleeps.
local function League() return LeagueManager.Instance end

function UnseenPrizes.IsOfLeague() return League() and League().HasUnseenPrize end

function UnseenPrizes.Gold() return League() and League().UnseenGold or 0 end

-- Gives whether there was one.
function UnseenPrizes.Show()
  if not UnseenPrizes.IsOfLeague() then return Friends.Thank() end
  League():ShowUnseenPrize()
  return true
end

return UnseenPrizes
