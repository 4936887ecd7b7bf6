-- Leads a new player into a live event, and leaves the game to the hand:
--   ./play --data /tmp/event --run tests/runs/Event.lua -- Act_HawaiiTrip
-- A further word goes on to its "reward" days, or to its "end". Begin with an empty folder each time.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
if arg[1] == "Act_PocketBuilding" then event.Wake(arg[1], PocketBuildingActivity) end

run.Home()
event.Reach(arg[1] or error("name the event"), arg[2])
print(arg[1], "state", ActivityManager.Instance:GetActivityState(arg[1]), TimeUtility.TimeStampToStr_Date(TimeUtility.GetTimeStamp()))
while true do coroutine.yield(Seconds(60)) end
