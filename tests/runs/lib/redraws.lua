-- Checks that partial redraws are correct. At intervals of `every` frames, draws 4 frames in a row, each also as a full
-- redraw. If a pixel differs, an error is logged, which fails the run.
local run = require("tests.runs.lib.run")
local InARow = 4

return function(every)
  Screen.CheckFrames(true)
  local frames = run.Frames
  function run.Frames(count)
    for _ = 1, count or 1 do
      Renderer.DrawOnlyPhotographed(Clock.Frame() % every >= InARow)
      frames()
    end
  end
end
