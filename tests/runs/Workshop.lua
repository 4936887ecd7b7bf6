-- Walks through the framework: ./play --scene Stage --run tests/runs/Workshop.lua
local FrameTimer, Random = MarlowFramework.FrameTimer, MarlowFramework.TesselRandom
local noted = {}
local function note(word) return function() noted[#noted + 1] = word end end
local function said()
  local text = table.concat(noted, " ")
  noted = {}
  return text
end
local function frames(count) for _ = 1, count do coroutine.yield() end end

-- Managers placed by hand: the second one takes itself away, also the one of the next scene.
Scenes.Load("Workshop")
frames(2)
local clock = FrameTimer.Instance
assert(clock:Object():Name() == "Clock" and not FindObject("SecondClock"))
Scenes.Load("Attic")
frames(2)
assert(FrameTimer.Instance == clock and #FindAll("MarlowFramework.FrameTimer") == 1)
print("one clock: " .. clock:Object():Name())

-- Timers on game time, by due time and then in start order.
clock:StartTimer(0.2, note("later"))
clock:StartTimer(0.1, note("first"))
clock:StartTimer(0.1, note("second"))
local stopped = clock:StartTimer(0.1, note("never"))
clock:StopTimer(stopped)
TimerUtility.Instance:LuaAdd("drum", 0.1, 3, note("drum"), nil, true, false, nil)
frames(30)
print("timers: " .. said())

-- Everything on the puzzle clock waits for it, and the same seed gives the same level.
local function level(seed)
  Random.InitState(seed, seed)
  local timers, routines, puzzle = FrameLogicTimer.Instance, TesselCoroutine.Instance, PuzzleTimer.Instance
  for turn = 1, 4 do
    timers:StartTimer(Random.Range(1, 5) / 4, function() note(turn .. ":" .. Random.Range(0, 100))() end)
  end
  routines:StartCoroutine(function()
    for step = 1, 3 do
      note("step" .. step)()
      coroutine.yield()
    end
  end)
  frames(10)
  assert(#noted == 1, "the puzzle clock stands still")
  for _ = 1, 5 do
    puzzle:Update(0.25)
    timers:Update(PuzzleTimer.deltaTime, PuzzleTimer.time)
    routines:Update(PuzzleTimer.time)
  end
  timers:Destroy()
  routines:Destroy()
  puzzle:Destroy()
  return said()
end
local first = level(7)
assert(level(7) == first and level(8) ~= first)
print("level: " .. first)
