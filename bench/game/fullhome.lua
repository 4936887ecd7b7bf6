-- A home with all that can stand on it at once: three live events, three offers, and the counter of the courtyard's tokens.
local run = require("tests.runs.lib.run")
local meter = require("bench.game.meter")
local fullhome = {}

local FirstFortnight, CourtyardBegins = 1704067200, 1704758400
local Courtyard, Seaside, Flowers = "Act_Construct_LunarFestival_2020", "Act_SublineConstruct_Hawaii_2020", "Act_FlowerDecoration"

-- To be said before the loading: what was filled by an earlier run is there again.
function fullhome.Expect()
  run.WithEvents, run.WithOffers = true, true
end

-- At home, where the greetings are over.
function fullhome.Check()
  PackPushManager.Instance:CheckAndShowPack() -- the pack's window has greeted, and its icon comes with the next check
  for _, icon in ipairs({ "Flowers", "Courtyard", "Seaside", "Token" }) do assert(run.Shows(icon), icon .. " is not there") end
  assert(run.Node().offers.timed == 3, "there are fewer than three offers")
end

-- In the sample's calendar the sea is open only when the courtyard has closed. On a Thursday the flowers have begun, too.
local function ReachEvents()
  local event, events, player = require("tests.runs.lib.event"), ActivityManager.Instance, Player()
  run.Server("state", ('{ "events": { "%s": { "start": %d } } }'):format(Seaside, CourtyardBegins))
  event.Wait((FirstFortnight + 10.5 * event.Day - TimeUtility.GetTimeStamp()) % (14 * event.Day))
  player.Info.Level = GameLevelManager.LevelCount
  player.Info.RegTime = TimeUtility.GetTimeStamp() - 30 * event.Day
  player:SaveData()
  events:CleanAndLoadAllActivity()
  for _, id in ipairs({ Courtyard, Seaside, Flowers }) do run.Until(id, function() return events:HasActivity(id) end) end
  event.Return()
  event.EndGreetings()
end

-- The week's pack, one for who lacks moves, and one for who has lost three times.
local function ReachOffers()
  PackPushManager.Instance:CheckAndShowPack()
  assert(GiftOnSaleManager.Instance:GetPopGift(ActGiftType.Step) > 0)
  ConstructManager.Instance.PuzzleResult.ContinuousFailCount = 3
  GiftOnSaleManager.Instance:CheckShowSpecialOfferGift()
end

-- From the home of a player who has finished the story.
function fullhome.Fill()
  fullhome.Expect()
  ReachEvents()
  ReachOffers()
  meter.CloseWindows()
  fullhome.Check()
end

return fullhome
