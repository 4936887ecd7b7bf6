-- From now on a few frames in a row are drawn, every so often, and each of them whole as well. Where the screen had kept
-- something stale, the log tells it as an error, which fails the run.
local run = require("tests.runs.lib.run")
local InARow = 4

return function(every)
  Screen.Doubt(true)
  local frames = run.Frames
  function run.Frames(count)
    for _ = 1, count or 1 do
      Renderer.DrawOnlyPhotographed(Clock.Frame() % every >= InARow)
      frames()
    end
  end
end
