-- Opens a live event for a new player, then lets you play:
--   ./play --data /tmp/event --run tests/runs/Event.lua -- Act_HawaiiTrip
-- A second word also moves the clock: "reward" for the reward period, "end" for the end of the event. Start with
-- an empty data folder each time.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local words = require("tests.runs.lib.words").ReadArguments("EVENT STATE")
local id = words.EVENT or error("an event is missing, such as: -- Act_FlowerDecoration")
if id == "Act_PocketBuilding" then event.Enable(id, PocketBuildingActivity) end

run.WaitForHome()
event.JoinNextRun(id, words.STATE)
print(id, "state", ActivityManager.Instance:GetActivityState(id), TimeUtility.TimeStampToStr_Date(TimeUtility.GetTimeStamp()))
run.LetHumanPlay()
