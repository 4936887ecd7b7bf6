-- Measures how much memory is still allocated after twenty rounds, each with a level and a return to the home scene.
-- Writes the call stacks of all memory that was allocated or freed since the second round to growth.txt. Start the game
-- with the environment variable LEDGER=1: then it records all allocations, which this script needs.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local meter = require("bench.game.meter")
local fullhome = require("bench.game.fullhome")

local Rounds, Level = require("tests.runs.lib.words").ReadArguments("Rounds=20").Rounds, 12

fullhome.EnableEvents()
Meter.Pace(false)
Meter.Rasterise(false)
run.Until("the title", function() return rawget(_G, "EventManager") end)

-- All listeners of scripts that still exist. The table is weak, so that it doesn't keep them alive.
local listeners, listen = setmetatable({}, { __mode = "k" }), EventManager.AddListener
function EventManager.AddListener(...)
  local listener = listen(...)
  listeners[listener] = true
  return listener
end

meter.SeedLevels()

local function CountAndWriteGrowth(file)
  run.Seconds(35) -- until all plots and effects have ended
  run.CallServer("state", "{}") -- connects to the server, so that each count includes the connection
  for _ = 1, 3 do Scripts.CollectAllGarbage() end -- repeated, because objects that are destroyed may release others
  local census = Meter.Census()
  Meter.WriteGrowth(file)
  for _ in pairs(listeners) do census.listeners = census.listeners + 1 end
  return census
end

local function Round()
  Player().Info.Level = Level
  run.Press("Play")
  run.WaitForPanel("StartLevel")
  level.Start()
  while level.WaitForMove() do level.MakeBestMove() end
  run.Until("the last bonus", function() return UIManager.Instance:Find("SuccessPanel") end, 120)
  run.Press("Continue")
  run.WaitForHome()
  meter.CloseWindows()
end

-- Some growth is normal: lists keep their memory when they become shorter, and the memory for small Lua objects grows by
-- whole blocks of 16 KB. It isn't a leak: sixty rounds added no more memory than twenty.
local Limits = { bytes = 32 * 1024, blocks = 1 }
local Names = { things = "objects", listeners = "listeners", timers = "timers", bytes = "bytes held", blocks = "blocks held" }
local function PrintGrowth(before, after, period, keys)
  for _, key in ipairs(keys) do
    meter.Row(("growth of %s, %s"):format(Names[key], period), after[key] - before[key], Limits[key] or 0, "", "of " .. before[key])
  end
end

run.WaitForHome()
meter.CloseWindows()
fullhome.CheckIcons()
for _ = 1, 2 do Round() end
-- The result of a count is a table, which needs memory itself. So `second` gets an unused result before the real count.
-- Otherwise the memory of the first result would be reported as growth.
local second = Meter.Census()
assert(second.save > 0, "the ledger is not kept, or does not find the save")
second = CountAndWriteGrowth("until-round-2.txt")
for _ = 3, Rounds do Round() end
local last, period = CountAndWriteGrowth("growth.txt"), "round 2 to " .. Rounds
PrintGrowth(second, last, period, { "things", "listeners", "bytes", "blocks" })
meter.Row("growth of the save's bytes, set aside", last.save - second.save, nil, "", "of " .. second.save)
