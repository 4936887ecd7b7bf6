-- Leads a new player into a live event, and leaves the game to the hand:
--   ./play --data /tmp/event --run tests/runs/Event.lua -- Act_HawaiiTrip
-- A further word goes on to its "reward" days, or to its "end". Begin with an empty folder each time.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local words = require("tests.runs.lib.words").Read("EVENT STATE")
local id = words.EVENT or error("name the event")
if id == "Act_PocketBuilding" then event.Wake(id, PocketBuildingActivity) end

run.Home()
event.Reach(id, words.STATE)
print(id, "state", ActivityManager.Instance:GetActivityState(id), TimeUtility.TimeStampToStr_Date(TimeUtility.GetTimeStamp()))
run.LeaveToTheHand()
