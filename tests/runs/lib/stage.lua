-- For scripts that create a screenplay from code and play it.
local run = require("tests.runs.lib.run")
local stage = {}

-- Opens the lobby, and stops all scenes that characters start by themselves. Returns ConstructManager and
-- PersonManager.
function stage.PrepareLobby()
  run.WaitForHome()
  AutoPlotAIManager.Instance:DOEndAutoPlot()
  ScreenplayManager.Instance:ClearScreenplay()
  RegionManager.Instance:UnlockRegion("Lobby")
  run.Seconds(1)
  run.WaitUntilReady()
  return ConstructManager.Instance, Tessel.Construct.PersonManager.Instance
end

local function CreateAction(step)
  local action = step[1]()
  for field, value in pairs(step) do
    if field ~= 1 then action[field] = value end
  end
  return action
end

-- Creates a screenplay. `beats` is a list of lists of steps: the steps of a beat run at the same time, the beats one
-- after another. A step is { Class, Field = value, … }. Returns the controller and the state machine. Its last state
-- is "done".
function stage.Compose(beats)
  local object = SceneObject.Make("staged", ScreenplayManager.Instance:Object())
  local machine, states = object:Add(ActionMachine), {}
  for at, beat in ipairs(beats) do
    local actions = {}
    for number, step in ipairs(beat) do actions[number] = CreateAction(step) end
    local to = at == #beats and "done" or tostring(at + 1)
    states[at] = { Name = tostring(at), Actions = actions, Transitions = { { Event = "finished", To = to } } }
  end
  states[#states + 1] = { Name = "done" }
  machine.States = states
  local controller = object:Add(ActorController)
  controller.PrefabName = "staged"
  return controller, machine
end

-- Creates a screenplay whose steps run one after another.
function stage.StartSequence(...)
  local beats = {}
  for at, step in ipairs({ ... }) do beats[at] = { step } end
  return stage.Compose(beats)
end

function stage.End(controller, isInterrupt)
  local object = controller:Object()
  controller:EndFsm(isInterrupt or false)
  object:Destroy()
end

-- Plays the steps to their end. Returns the seconds that they took; 0 if all of them finished in their first frame.
function stage.Play(...)
  local controller, machine = stage.StartSequence(...)
  run.Until("the machine to start", function() return machine:CurrentState() ~= "" end, 1)
  local start = Clock.Time()
  run.Until("the steps to finish", function() return machine:CurrentState() == "done" end, 15)
  stage.End(controller)
  return Clock.Time() - start
end

return stage
