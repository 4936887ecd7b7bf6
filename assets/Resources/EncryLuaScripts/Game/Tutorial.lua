-- Creates the conditions and actions that the config sheet "Tutorial" names. Their arguments are texts.
local Conditions = require("Game.Tutorial.Conditions")
local Actions = require("Game.Tutorial.Actions")

-- These tables hide the C++ classes of the same names, and inherit their other functions.
TutorialCondition = setmetatable({}, { __index = TutorialCondition })
TutorialAction = setmetatable({}, { __index = TutorialAction })

local function Make(classes, className, arguments, object)
  if not classes[className] then return end
  for at, argument in ipairs(arguments) do object[at] = tonumber(argument) or argument end
  return setmetatable(object, classes[className])
end

function TutorialCondition.CreateInstance(className, arguments) return Make(Conditions, className, arguments, {}) end

function TutorialAction.CreateInstance(className, tutorialId, actionId, arguments)
  return Make(Actions, className, arguments, { tutorialId = tutorialId, actionId = actionId })
end

-- Ends the running tutorial with its scene: a level, the home scene or the trip's map. If a restart has interrupted a
-- tutorial, it begins again.
Tessel.Construct.SceneSwitcher.Instance:AddListener({
  OnSceneExit = function(_, scene)
    if scene ~= "PuzzleGame" and scene ~= "ConstructGame" and scene ~= Trip.Scene then return end
    TutorialAction.ClearLimitedBlocks()
    Actions.Flag.ResetAll()
    if TutorialManager.IsTutorialRunning() then TutorialManager.Reset() end
  end,
})
