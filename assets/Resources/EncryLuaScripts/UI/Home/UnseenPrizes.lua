-- Prizes that nobody could see yet. They wait until the home is calm. The gold counter waits with what was paid already: it
-- asks for that when it begins or settles, and in between keeps its own account.
local UnseenPrizes = {}

local broken = 0 -- the first ones, which a hot fix lets nobody see: they come with the next one

-- What goes on behind a prize that he was called away from.
local GoesOn = { IsCollectPieceBonus = function() QuestManager.Instance:OnCollectPieceComplete() end }

function UnseenPrizes.Gold()
  local gold = 0
  for at, prize in ipairs(PaidPrizes.HasAny() and PaidPrizes.All() or {}) do
    if at > broken then
      gold = gold + ConfManager.Instance:LoadBonusItemInfoSheet():GetGoldCountByBonusID(prize.BonusId) + prize.Gold
    end
  end
  return gold
end

-- When nobody has his attention. Gives whether there was one.
function UnseenPrizes.Show()
  local league = LeagueManager.Instance -- none while it sleeps
  if league and league.HasUnseenPrize then
    league:ShowUnseenPrize()
    return true
  end
  local prize = PaidPrizes.HasAny() and PaidPrizes.All()[broken + 1]
  if not prize then return Friends.Thank() end
  local panel = UIManager.Instance:Open("PanelDayOverBonus2", {
    BonusId = prize.BonusId,
    items = prize.Gold > 0 and { { ItemId = Tessel.Construct.UserInfoManager.ItemGold, Quantity = prize.Gold } } or nil,
    [prize.Look] = true,
  })
  if not (panel and panel.items) then
    broken = broken + 1
    return false
  end
  panel.data.OnFinish = GoesOn[prize.Look] -- only now, for it brings lives
  return true
end

return UnseenPrizes
