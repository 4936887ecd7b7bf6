-- For scripts that play with the tutorial.
local run = require("tests.runs.lib.run")
local tutorial = {}

-- Marks the first `count` lessons as finished. Call it before the game loads.
function tutorial.MarkFinished(count)
  run.Before("TutorialManager.Init", function(manager)
    for id = 1, count do manager:AddFinishTutorial(id) end
  end)
end

-- Returns the tutorial's panel if a lesson is waiting for the player, or nil.
function tutorial.WaitingPanel()
  local panel = UIManager.Instance:Find("PanelTutorial")
  return panel and panel:Listens() and panel or nil
end

-- Does what the lesson shows. Presses buttons slowly at their edge, to test that the whole button reacts.
function tutorial.FollowStep(panel)
  if panel.shown.points then
    local edge = run.PointOf(panel.shown.button, 0.03, 0.5)
    run.Finger("Press", edge)
    run.Seconds(0.2)
    return run.Finger("Release", edge)
  end
  local size = panel.area:Size()
  local function OnScreen(at) return run.PointOf(panel.area, 0.5 + at.x / size.x, 0.5 + at.y / size.y) end
  local from, to = OnScreen(panel.from or Vector2(0, 0)), OnScreen(panel.to or Vector2(0, 0))
  if from == to then run.Tap(from) else run.Drag(from, to) end
end

return tutorial
