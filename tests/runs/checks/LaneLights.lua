-- The lanterns in the lane shine while their event goes on, and go out with it.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local player = require("tests.runs.lib.player")
run.WithTutorial, run.WithLetters, run.WithOffers = false, false, false
run.Home()

local function Shines() return not RegionManager.Instance:FindFacilityByGUID("Lobby:lanelights"):IsTrash() end

assert(not Shines())
event.Reach("Act_MainThread", nil, true)
event.Return()
assert(Shines())

-- All five are lit. Then he finds them so after a restart, however quick.
for _ = 1, 5 do MarlowFramework.MarlowEventManager.instance:Raise(AttribEvent.CreateEvent(AttribType.Level, 0, 20)) end
player.StayAway(1800)
UIManager.Instance.sinceSecond = -2 -- no second ends on the way
run.Until("the restart", function() return Scenes.Active() ~= "ConstructGame" end)
run.Home()
run.Until("them to shine", Shines)
event.Wait(3 * event.Day)
run.Until("them to go out", function() return not Shines() end)
