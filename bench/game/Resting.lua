-- Counts memory allocations while the player does nothing: first in a finished home with characters and a running
-- countdown, then in a level that shows a hint.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local meter = require("bench.game.meter")
local fullhome = require("bench.game.fullhome")

local FirstMinutes, Minutes = 10, 2

local function CountAllocationsAtRest(minutes, what, limit)
  run.Seconds(10) -- until the effects of the player's last action have ended
  Scripts.CollectAllGarbage() -- frees unused script objects, as the game does regularly; new objects then reuse this memory
  Meter.Rest(minutes * 3600)
  coroutine.yield(Seconds(minutes * 60 + 0.1))
  local rested = Meter.Rested()
  local remark = ("in %d of %d frames"):format(rested.frames, minutes * 3600)
  if rested.steps > 0 then
    remark = remark .. ("; apart: %d at a plot's steps, and %d of them allocate"):format(rested.steps, rested.allocatingSteps)
  end
  meter.Row("allocations at rest, " .. what, rested.allocations, limit, "", remark)
end

fullhome.EnableEvents()
Meter.Pace(false)
Meter.Rasterise(false)
run.WaitForScene("ConstructGame")
meter.CloseWindows()
fullhome.CheckIcons()
Random.Seed(1)
Player():ClearInfiniteLife()
Player():CostLife(1)
local known, isNew = {}, false
run.Before("AutoPlotAIManager.DOPlayPlot", function(_, plot)
  isNew = isNew or not known[plot.name]
  known[plot.name] = true
end)
-- The first minutes still have allocations: animations are loaded when they are first used, and lists grow to their
-- final size.
CountAllocationsAtRest(FirstMinutes, "home, first uses")
-- Characters play small scenes ("plots") on their own, chosen at random. Each one allocates memory when it runs for the
-- first time, so this waits until no new one has started for several minutes.
repeat
  isNew = false
  run.Seconds(FirstMinutes * 60)
until not isNew
CountAllocationsAtRest(Minutes, "home, a life to come", 0)

Player():AddInfiniteLifeTime(3600 + Minutes * 30) -- the countdown changes from hours to minutes meanwhile
GameDataManager.Instance:SendUserData() -- otherwise an automatic upload would start during the measurement
CountAllocationsAtRest(Minutes, "home, endless lives", 0)
Player():ClearInfiniteLife()

Player().Info.Level = 60
run.Press("Play")
run.WaitForPanel("StartLevel")
level.Start()
level.WaitForMove()
GameDataManager.Instance:SendUserData()
CountAllocationsAtRest(Minutes, "level, first uses")
CountAllocationsAtRest(Minutes, "level with its hint", 0)
