-- The lanterns in the lane shine while their event goes on, and go out with it.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
run.Home()

local function Shines() return not RegionManager.Instance:FindFacilityByGUID("Lobby:lanelights"):IsTrash() end

assert(not Shines())
event.Reach("Act_MainThread", nil, true)
event.Return()
assert(Shines())
event.Wait(3 * event.Day)
run.Until("them to go out", function() return not Shines() end)
