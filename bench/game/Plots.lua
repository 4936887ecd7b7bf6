-- Lists the listeners and timers that still exist after two hundred plots. Plots are short scenes that characters play
-- in the home by themselves.
local run = require("tests.runs.lib.run")
local meter = require("bench.game.meter")

local First, Last = 2, 200

Meter.Pace(false)
Meter.Rasterise(false)
run.WaitForHome()

local begun = 0
run.Before("AutoPlotAIManager.DOPlayPlot", function() begun = begun + 1 end)

local function CountAfterPlots(plots)
  AutoPlotAIManager.Instance:DoStart()
  run.Until(plots .. " plots", function() return begun >= plots end, plots * 30)
  AutoPlotAIManager.Instance:DOPauseAutoPlot()
  run.Seconds(35) -- until the running plots have ended
  return Meter.Census()
end

local first, last = CountAfterPlots(First), CountAfterPlots(Last)
for _, what in ipairs({ "listeners", "timers" }) do
  meter.Row(("growth of %s, plot %d to %d"):format(what, First, Last), last[what] - first[what], 0, "", "of " .. first[what])
end
