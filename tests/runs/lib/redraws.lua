-- The game only redraws the parts of the screen that have changed. This module checks the result: it draws a frame like
-- this, draws it again completely, and compares all pixels. A difference is logged as an error, which fails the run.
-- Only 4 successive frames out of `every` are drawn and checked.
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
