-- Every function of one live event throws an error. The game must still load, and the home scene must work. The player
-- must be able to win, lose and leave levels, and the other events must get all notifications.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local event = require("tests.runs.lib.event")
local Stormy = "Act_MainThread"

local storms = {}
local function FailIn(operation)
  run.Before(operation, function(activity)
    if activity.ActivityId ~= Stormy then return end
    storms[operation] = true
    error({ "storm in " .. operation })
  end)
end
local function CheckHaveFailed(...)
  for _, operation in ipairs({ ... }) do assert(storms[operation], "the game never called " .. operation) end
end

local heard = {}
run.Before("StreakActivity.OnActUniEvent", function(_, e) heard[#heard + 1] = e.Type end)
local function ExpectHeard(...)
  for _, kind in ipairs({ ... }) do
    local found = false
    for _, one in ipairs(heard) do found = found or one == ActUniEventType[kind] end
    assert(found, "the other event was not told of " .. kind)
  end
  heard = {}
end

run.WaitForHome()
event.JoinNextRun(Stormy, nil, true)
run.WithStory = true
AllowErrors("storm in")
for _, operation in ipairs({ "ActivityBase.Update", "ActivityBase.CheckAvailableType", "LanternActivity.ProcessScreenplay",
  "ActivityEntityBase.ProcessPopPanels", "LanternActivity.ProcessCancelableScreenplay", "LanternActivity.OnActUniEvent",
  "LanternActivity.SaveData" }) do FailIn(operation) end

-- Closes the scenes and panels that open automatically in the home scene, then makes a move in a level.
local function Play()
  event.CloseGreetings()
  level.Enter()
  level.Move()
  level.WaitForMove()
end

Play()
level.WinAndSkip()
run.WaitForPanel("SuccessPanel")
run.Press("Continue")
run.WaitForHome()
ExpectHeard("LevelStart", "LevelStartCost", "LevelSucc")

Play()
PuzzleGameMain.Instance:SetMoveStep(0)
run.WaitForPanel("PanelMoreMoves"):Close()
run.WaitForPanel("StartLevel"):Close()
run.WaitForHome()
ExpectHeard("LevelFail")

Play()
run.Press("Pause")
run.Press("Quit")
if UIManager.Instance:Find("PanelLevelQuit") then run.Press("Quit") end -- the first press may have opened another event's warning, so press again
run.WaitForHome()
ExpectHeard("PanelLevelQuitTip", "LevelFail")
CheckHaveFailed("ActivityBase.Update", "ActivityBase.CheckAvailableType", "LanternActivity.ProcessScreenplay",
  "ActivityEntityBase.ProcessPopPanels", "LanternActivity.OnActUniEvent")

-- If an event's Init() fails, the game continues without this event.
FailIn("LanternActivity.Init")
ActivityManager.Instance:InitActivityData() -- registers the events, as during loading
event.ReenterHome()
assert(not ActivityManager.Instance:HasActivity(Stormy) and ActivityManager.Instance:HasActivity("Act_FlowerDecoration"))
Play()
