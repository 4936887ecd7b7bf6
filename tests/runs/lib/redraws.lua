-- The game only redraws the parts of the screen that have changed. To check this, `every` frames apart, 4 frames in a
-- row are drawn twice: once like this, and once completely. If a pixel differs, an error is logged, which fails the
-- run.
local run = require("tests.runs.lib.run")
local InARow = 4

return function(every)
  Screen.SetRedrawCheck(true)
  local frames = run.Frames
  function run.Frames(count)
    for _ = 1, count or 1 do
      Renderer.DrawOnlyForScreenshots(Clock.Frame() % every >= InARow)
      frames()
    end
  end
end
