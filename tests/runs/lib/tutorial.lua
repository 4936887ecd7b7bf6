-- For scripts that are led by the hand.
local run = require("tests.runs.lib.run")
local tutorial = {}

-- Before the loading: he has had the first so many lessons.
function tutorial.Know(count)
  run.Before("TutorialManager.Init", function(manager)
    for id = 1, count do manager:AddFinishTutorial(id) end
  end)
end

-- The panel of the lesson that has unfolded, if there is one.
function tutorial.Lesson()
  local panel = UIManager.Instance:Find("PanelTutorial")
  return panel and panel.shown and panel.share == 1 and panel or nil
end

-- Does as the hand shows.
function tutorial.Follow(panel)
  local size = panel.area:Size()
  local function OnScreen(at) return run.PointOf(panel.area, 0.5 + at.x / size.x, 0.5 + at.y / size.y) end
  local from, to = OnScreen(panel.from or Vector2(0, 0)), OnScreen(panel.to or Vector2(0, 0))
  if from == to then run.Tap(from) else run.Drag(from, to) end
end

return tutorial
