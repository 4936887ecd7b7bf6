-- Prizes that the player has been granted but hasn't seen yet. They are shown when nothing else happens in the home
-- scene. Until then, the gold counter leaves out their gold; Gold() returns the amount.
local UnseenPrizes = {}

-- Number of prizes at the start of the list that can't be shown, because a hot fix has an error. They are skipped until
-- the game gets the next hot fix.
local broken = 0

-- Functions to call after a prize was shown. The key is the prize's field `Look`.
local GoesOn = { IsCollectPieceBonus = function() QuestManager.Instance:OnCollectPieceComplete() end }

function UnseenPrizes.Gold()
  local gold = 0
  for at, prize in ipairs(UnseenPrizeList.HasAny() and UnseenPrizeList.All() or {}) do
    if at > broken then
      gold = gold + ConfManager.Instance:LoadBonusItemInfoSheet():GetGoldCountByBonusID(prize.BonusId) + prize.Gold
    end
  end
  return gold
end

-- Call this when AttentionGate is free. Shows the next prize. Returns false if there is none.
function UnseenPrizes.ShowNext()
  local league = LeagueManager.Instance -- nil while the league is disabled
  if league and league.HasUnseenPrize then
    league:ShowUnseenPrize()
    return true
  end
  local prize = UnseenPrizeList.HasAny() and UnseenPrizeList.All()[broken + 1]
  if not prize then return Friends.TryGrantAccountBonus() end
  local panel = UIManager.Instance:Open("PanelDayOverBonus2", {
    BonusId = prize.BonusId,
    items = prize.Gold > 0 and { { ItemId = Tessel.Construct.UserInfoManager.ItemGold, Quantity = prize.Gold } } or nil,
    [prize.Look] = true,
  })
  if not (panel and panel.items) then
    broken = broken + 1
    return false
  end
  -- Set OnFinish only after the panel has opened. If the panel fails to open, it calls OnFinish, too, and the player
  -- would get lives for a prize that was never shown.
  panel.data.OnFinish = GoesOn[prize.Look]
  return true
end

return UnseenPrizes
