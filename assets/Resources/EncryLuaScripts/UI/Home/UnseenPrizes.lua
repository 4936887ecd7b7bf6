-- Prizes that nobody could see yet. They wait until the home is calm. The gold counter waits with what was paid already: it
-- asks for that when it begins or settles, and in between keeps its own account.
local UnseenPrizes = {}

local isBroken = false -- by a hot fix, so what waits comes with the next one

-- What goes on behind a prize that he was called away from.
local GoesOn = { IsCollectPieceBonus = function() QuestManager.Instance:OnCollectPieceComplete() end }

-- None while it sleeps.
local function League() return LeagueManager.Instance end

function UnseenPrizes.IsOfLeague() return League() and League().HasUnseenPrize end

function UnseenPrizes.Gold()
  local gold = League() and League().UnseenGold or 0
  if not PaidPrizes.HasAny() then return gold end
  for _, prize in ipairs(PaidPrizes.All()) do
    gold = gold + ConfManager.Instance:LoadBonusItemInfoSheet():GetGoldCountByBonusID(prize.BonusId) + prize.Gold
  end
  return gold
end

-- When nobody has his attention. Gives whether there was one.
function UnseenPrizes.Show()
  if UnseenPrizes.IsOfLeague() then
    League():ShowUnseenPrize()
    return true
  end
  local prize = not isBroken and PaidPrizes.HasAny() and PaidPrizes.All()[1]
  if not prize then return Friends.Thank() end
  local panel = UIManager.Instance:Open("PanelDayOverBonus2", {
    BonusId = prize.BonusId,
    items = prize.Gold > 0 and { { ItemId = Tessel.Construct.UserInfoManager.ItemGold, Quantity = prize.Gold } } or nil,
    [prize.Look] = true,
    OnFinish = GoesOn[prize.Look],
  })
  isBroken = not (panel and panel.items)
  return not isBroken
end

return UnseenPrizes
