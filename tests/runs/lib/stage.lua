-- For scripts that put a screenplay together on the spot.
local run = require("tests.runs.lib.run")
local stage = {}

-- The lobby, with nobody who plays there by himself. Gives the home and its persons.
function stage.Clear()
  run.Home()
  AutoPlotAIManager.Instance:DOEndAutoPlot()
  ScreenplayManager.Instance:ClearScreenplay()
  RegionManager.Instance:UnlockRegion("Lobby")
  run.Seconds(1)
  run.Calm()
  return ConstructManager.Instance, Tessel.Construct.PersonManager.Instance
end

local function ActionOf(step)
  local action = step[1]()
  for field, value in pairs(step) do
    if field ~= 1 then action[field] = value end
  end
  return action
end

-- A step is { Class, Field = value, … }; those of a beat run side by side. Gives the controller and the machine, whose
-- last state is "done".
function stage.Compose(beats)
  local object = SceneObject.Make("staged", ScreenplayManager.Instance:Object())
  local machine, states = object:Add(ActionMachine), {}
  for at, beat in ipairs(beats) do
    local actions = {}
    for number, step in ipairs(beat) do actions[number] = ActionOf(step) end
    local to = at == #beats and "done" or tostring(at + 1)
    states[at] = { Name = tostring(at), Actions = actions, Transitions = { { Event = "finished", To = to } } }
  end
  states[#states + 1] = { Name = "done" }
  machine.States = states
  local controller = object:Add(ActorController)
  controller.PrefabName = "staged"
  return controller, machine
end

-- One step after the other.
function stage.Start(...)
  local beats = {}
  for at, step in ipairs({ ... }) do beats[at] = { step } end
  return stage.Compose(beats)
end

function stage.End(controller, isInterrupt)
  local object = controller:Object()
  controller:EndFsm(isInterrupt or false)
  object:Destroy()
end

-- Plays the steps to their end. Gives the seconds from the first entry on: 0 when all finished there.
function stage.Play(...)
  local controller, machine = stage.Start(...)
  run.Until("the machine to start", function() return machine:CurrentState() ~= "" end, 1)
  local start = Clock.Time()
  run.Until("the steps to finish", function() return machine:CurrentState() == "done" end, 15)
  stage.End(controller)
  return Clock.Time() - start
end

return stage
