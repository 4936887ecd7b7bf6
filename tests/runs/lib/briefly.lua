-- The first frames of another run: -- SCRIPT [WORD…]
local Frames = 400 -- at home by then
arg[0] = table.remove(arg, 1)
local run = coroutine.create(assert(loadfile(arg[0])))
for _ = 1, Frames do
  local isFine, wait = coroutine.resume(run)
  if not isFine then error(debug.traceback(run, wait), 0) end
  if coroutine.status(run) == "dead" then break end
  coroutine.yield(wait)
end
