-- Measures the start of the game and several levels, for a player with a finished home.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local meter = require("bench.game.meter")
local fullhome = require("bench.game.fullhome")

local Levels = { 5, 12, 19, 26, 33, 40, 47, 54, 60 }

fullhome.EnableEvents()
meter.MeasureStart("finished house")
run.WaitForScene("ConstructGame")

meter.SeedLevels()

local longest = {}
local function MeasureSceneChange(way, go)
  local before = meter.curtain.opening
  Meter.Pace(true)
  Meter.Name(way)
  go()
  run.Until("the way " .. way, function() return meter.curtain.opening ~= before end)
  Meter.Pace(false)
  Meter.Name("")
  local span = meter.BehindCurtain()
  if not longest[way] or span.wall > longest[way].wall then longest[way] = span end
  run.WaitUntilReady()
end

local function Enter(number)
  Player().Info.Level = number
  run.Press("Play")
  run.WaitForPanel("StartLevel")
  MeasureSceneChange("to a level", function() run.Press("Start") end)
  level.WaitForMove()
end

local function WaitForLastBonus()
  run.Until("the last bonus", function() return UIManager.Instance:Find("SuccessPanel") end, 120)
end

local function Leave()
  run.WaitForPanel("SuccessPanel")
  MeasureSceneChange("home", function() run.Press("Continue") end)
  run.WaitForHome()
  meter.CloseWindows()
end

local function Move()
  level.MakeBestMove()
  level.WaitForMove()
end

AutoPlotAIManager.Instance:DOPauseAutoPlot()
run.WaitForHome()
meter.CloseWindows()
fullhome.CheckIcons()
local cascades, bonuses = meter.MakeSlowestFrameFinder(), meter.MakeSlowestFrameFinder()
for _, number in ipairs(Levels) do
  Enter(number)
  while not PuzzleGameMain.Instance:IsGameEnd() do cascades.Play("level " .. number, Move) end
  assert(PuzzleGameMain.Instance.Level.TrueForWin, "level " .. number .. " is lost")
  bonuses.Play("bonus of level " .. number, WaitForLastBonus)
  Leave()
end
meter.WaitRow(("home to a level, longest of %d"):format(#Levels), longest["to a level"], 0.5)
meter.WaitRow(("a level to the home, longest of %d"):format(#Levels), longest.home, 0.5)
cascades.Row("worst frame of %d cascades")
bonuses.Row("worst frame of %d last bonuses")
