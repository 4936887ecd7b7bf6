-- The player of a finished house puts the phone down: at home, where people go about and a clock runs, and in a level,
-- which shows its hint.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local meter = require("bench.game.meter")
local fullhome = require("bench.game.fullhome")

local FirstMinutes, Minutes = 10, 2

local function Rest(minutes, what, limit)
  run.Seconds(10) -- what the player did last is over
  Scripts.CollectAll() -- as every now and then: new garbage takes the room of the old
  Meter.Rest(minutes * 3600)
  coroutine.yield(Seconds(minutes * 60 + 0.1))
  local rested = Meter.Rested()
  local remark = ("in %d of %d frames"):format(rested.frames, minutes * 3600)
  if rested.steps > 0 then
    remark = remark .. ("; apart: %d at a plot's steps, and %d of them allocate"):format(rested.steps, rested.allocatingSteps)
  end
  meter.Row("allocations at rest, " .. what, rested.allocations, limit, "", remark)
end

fullhome.Expect()
Meter.Pace(false)
Meter.Rasterise(false)
run.Scene("ConstructGame")
meter.CloseWindows()
fullhome.Check()
Random.Seed(1)
Player():ClearInfiniteLife()
Player():CostLife(1)
local known, isNew = {}, false
run.Before("AutoPlotAIManager.DOPlayPlot", function(_, plot)
  isNew = isNew or not known[plot.name]
  known[plot.name] = true
end)
Rest(FirstMinutes, "home, first uses") -- a gesture is loaded when it is first seen, and lists find their size
repeat -- chance may keep a plot back, also for the minutes that count
  isNew = false
  run.Seconds(FirstMinutes * 60)
until not isNew
Rest(Minutes, "home, a life to come", 0)

Player():AddInfiniteLifeTime(3600 + Minutes * 30) -- its clock goes from hours to minutes
GameDataManager.Instance:SendUserData() -- else within three minutes
Rest(Minutes, "home, endless lives", 0)
Player():ClearInfiniteLife()

Player().Info.Level = 60
run.Press("Play")
run.Panel("StartLevel")
level.Start()
level.Settle()
GameDataManager.Instance:SendUserData()
Rest(Minutes, "level, first uses")
Rest(Minutes, "level with its hint", 0)
