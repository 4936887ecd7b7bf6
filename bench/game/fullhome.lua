-- A home with everything that can be shown in it at the same time: three live events, three offers, and the token
-- counter of the courtyard event.
local run = require("tests.runs.lib.run")
local meter = require("bench.game.meter")
local fullhome = {}

local FirstFortnight, CourtyardBegins = 1704067200, 1704758400
local Courtyard, Seaside, Flowers = "Act_Construct_LunarFestival_2020", "Act_SublineConstruct_Hawaii_2020", "Act_FlowerDecoration"

-- Allows live events and offers in the home scene. By default, tests/runs/lib/run.lua switches them off. Call this
-- before the game loads.
function fullhome.EnableEvents()
  run.WithEvents, run.WithOffers = true, true
end

-- Checks that all icons are shown. Call this in the home scene, after all automatic windows have been closed.
function fullhome.CheckIcons()
  PackPushManager.Instance:CheckAndShowPack() -- the first check opens the pack's window, the second one shows its icon
  for _, icon in ipairs({ "Flowers", "Courtyard", "Seaside", "Token" }) do assert(run.Shows(icon), icon .. " is not there") end
  assert(run.SceneUi().offers.timed == 3, "there are fewer than three offers")
end

-- In the sample server's calendar, the seaside event only starts when the courtyard event is over, so its start is
-- changed here. The time is set to a Thursday, because the flower event has started by then, too.
local function ReachEvents()
  local event, events, player = require("tests.runs.lib.event"), ActivityManager.Instance, Player()
  run.CallServer("state", ('{ "events": { "%s": { "start": %d } } }'):format(Seaside, CourtyardBegins))
  event.AdvanceClock((FirstFortnight + 10.5 * event.Day - TimeUtility.GetTimeStamp()) % (14 * event.Day))
  player.Info.Level = GameLevelManager.LevelCount
  player.Info.RegTime = TimeUtility.GetTimeStamp() - 30 * event.Day
  player:SaveData()
  events:CleanAndLoadAllActivity()
  for _, id in ipairs({ Courtyard, Seaside, Flowers }) do run.Until(id, function() return events:HasActivity(id) end) end
  event.ReenterHome()
  event.CloseGreetings()
end

-- Triggers three offers: the pack of the week, one with additional moves, and one after three lost levels.
local function ReachOffers()
  PackPushManager.Instance:CheckAndShowPack()
  assert(GiftOnSaleManager.Instance:GetPopGift(ActGiftType.Step) > 0)
  ConstructManager.Instance.PuzzleResult.ContinuousFailCount = 3
  GiftOnSaleManager.Instance:CheckShowSpecialOfferGift()
end

-- Adds the events and offers. Call this in the home scene, after the end of the story.
function fullhome.AddEventsAndOffers()
  fullhome.EnableEvents()
  ReachEvents()
  ReachOffers()
  meter.CloseWindows()
  fullhome.CheckIcons()
end

return fullhome
