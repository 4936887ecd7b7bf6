-- What is left over from twenty rounds of a level and the home. The stacks of all memory that came or went after the
-- second are written to growth.txt. It needs LEDGER=1.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local meter = require("bench.game.meter")
local fullhome = require("bench.game.fullhome")

local Rounds, Level = require("tests.runs.lib.words").Read("Rounds=20").Rounds, 12

fullhome.Expect()
Meter.Pace(false)
Meter.Rasterise(false)
run.Until("the title", function() return rawget(_G, "EventManager") end)

-- The scripts' listeners that something still holds.
local listeners, listen = setmetatable({}, { __mode = "k" }), EventManager.AddListener
function EventManager.AddListener(...)
  local listener = listen(...)
  listeners[listener] = true
  return listener
end

meter.SeedLevels()

local function Count(file)
  run.Seconds(35) -- what was begun is over
  run.Server("state", "{}") -- or the line to it would be open at one count, and closed at the other
  for _ = 1, 3 do Scripts.CollectAll() end -- what a collection ends may hold more
  local census = Meter.Census()
  Meter.WriteGrowth(file)
  for _ in pairs(listeners) do census.listeners = census.listeners + 1 end
  return census
end

local function Round()
  Player().Info.Level = Level
  run.Press("Play")
  run.Panel("StartLevel")
  level.Start()
  while level.Settle() do level.BestMove() end
  run.Until("the last bonus", function() return UIManager.Instance:Find("SuccessPanel") end, 120)
  run.Press("Continue")
  run.Home()
  meter.CloseWindows()
end

-- A list that the rounds have filled further than before keeps its room. Sixty rounds added no more than twenty.
local Limits = { bytes = 32 * 1024 }
local Names = { things = "objects", listeners = "listeners", timers = "timers", bytes = "bytes held", blocks = "blocks held" }
local function Rows(first, last, span, keys)
  for _, key in ipairs(keys) do
    meter.Row(("growth of %s, %s"):format(Names[key], span), last[key] - first[key], Limits[key] or 0, "", "of " .. first[key])
  end
end

run.Home()
meter.CloseWindows()
fullhome.Check()
for _ = 1, 2 do Round() end
local second = Meter.Census() -- so that both counts find one such table
assert(second.save > 0, "the ledger is not kept, or does not find the save")
second = Count("until-round-2.txt")
for _ = 3, Rounds do Round() end
local last, span = Count("growth.txt"), "round 2 to " .. Rounds
Rows(second, last, span, { "things", "listeners", "bytes", "blocks" })
meter.Row("growth of the save's bytes, set aside", last.save - second.save, nil, "", "of " .. second.save)
