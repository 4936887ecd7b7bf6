-- For scripts that are led by the hand.
local run = require("tests.runs.lib.run")
local tutorial = {}

-- Before the loading: he has had the first so many lessons.
function tutorial.Know(count)
  run.Before("TutorialManager.Init", function(manager)
    for id = 1, count do manager:AddFinishTutorial(id) end
  end)
end

-- The panel of the lesson that takes his answer, if there is one.
function tutorial.Lesson()
  local panel = UIManager.Instance:Find("PanelTutorial")
  return panel and panel:Listens() and panel or nil
end

-- Does as the hand shows. A button is pressed at its very edge, by a slow thumb: all of it must answer.
function tutorial.Follow(panel)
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
