-- The player of a finished house gets a home with all that can stand on it at once: three live events, three offers, and
-- the counter of the courtyard's tokens. They stay there for the runs that follow.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local meter = require("bench.game.meter")

local Fortnight, Thursday = 14 * event.Day, 10.5 * event.Day -- the courtyard is open, and the flowers have begun
local FirstFortnight, CourtyardBegins = 1704067200, 1704758400

run.WithOffers = true
Meter.Pace(false)
Meter.Rasterise(false)
run.Home()
meter.CloseWindows()
local player, events, gifts = Player(), ActivityManager.Instance, GiftOnSaleManager.Instance

-- In the sample's calendar the sea is open only when the courtyard has closed.
run.Server("state", ('{ "events": { "Act_SublineConstruct_Hawaii_2020": { "start": %d } } }'):format(CourtyardBegins))
event.Wait((FirstFortnight + Thursday - TimeUtility.GetTimeStamp()) % Fortnight)
player.Info.Level = GameLevelManager.LevelCount
player.Info.RegTime = TimeUtility.GetTimeStamp() - 30 * event.Day
player:SaveData()
events:CleanAndLoadAllActivity()
run.Until("three events", function()
  return events:HasActivity("Act_FlowerDecoration") and events:HasActivity("Act_SublineConstruct_Hawaii_2020")
    and events:HasActivity("Act_Construct_LunarFestival_2020")
end)
event.Return() -- where he joins them
event.EndGreetings()

-- A pack of the week, one for who lacks moves, and one for who has lost three times.
PackPushManager.Instance:CheckAndShowPack()
assert(gifts:GetPopGift(ActGiftType.Step) > 0)
ConstructManager.Instance.PuzzleResult.ContinuousFailCount = 3
gifts:CheckShowSpecialOfferGift()
meter.CloseWindows()
meter.ExpectFullHome()
Meter.Rasterise(true)
run.Shot("FullHome")
