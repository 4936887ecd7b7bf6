-- Plays only the first frames of another run. Start it with
--   --run tests/runs/lib/briefly.lua -- SCRIPT [WORD…]
local Frames = 240 -- enough to reach the home scene
arg[0] = table.remove(arg, 1)
local run = coroutine.create(function() require((arg[0]:gsub("%.lua$", ""):gsub("/", "."))) end)
for _ = 1, Frames do
  local isFine, wait = coroutine.resume(run)
  if not isFine then error(wait, 0) end
  if coroutine.status(run) == "dead" then break end
  coroutine.yield(wait)
end
