-- The player of a finished house starts the game, rests, and plays.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local meter = require("bench.game.meter")

local Rounds, RoundLevel, RestingFrames = 20, 12, 600
local HeapJitter = 9 -- kB, half a one a round: the allocator rounds each block up as it happens to fit, and the save grows
local Levels = { 5, 12, 19, 26, 33, 40, 47, 54, 60 }

meter.Start("finished house")
run.Scene("ConstructGame")

-- The scripts' listeners that something still holds.
local listeners, listen = setmetatable({}, { __mode = "k" }), EventManager.AddListener
function EventManager.AddListener(...)
  local listener = listen(...)
  listeners[listener] = true
  return listener
end

-- The same level is the same game.
EventManager.AddListener("evtLevelCreated", function()
  MarlowFramework.TesselRandom.InitState(1, 1)
  NodeFactory.InitState(1, 1)
  Random.Seed(1)
  PuzzleGameMain.Instance.Level.LeftStep = 60
end)

local function Rest(traced)
  run.Seconds(10)
  local before = Meter.Totals()
  Meter.Rest(RestingFrames, traced)
  coroutine.yield(Seconds(RestingFrames / 60 + 0.1))
  local span = meter.Minus(Meter.Totals(), before)
  return ("%.2f ms a frame"):format(span.processor / span.frames * 1000)
end

local function LivelyRow(what)
  local remark = Rest(false)
  meter.Row(("frames of %d that allocate, %s"):format(RestingFrames, what), Meter.AllocatingFrames(), nil, "", remark)
end

local function RestRow(place)
  Rest(true)
  meter.Row(("allocations in %d resting frames, %s"):format(RestingFrames, place), Meter.Allocations(), 0, "")
end

local longest = {}
local function Cross(way, paced, go)
  local before = meter.curtain.opening
  Meter.Pace(paced)
  Meter.Name(way)
  go()
  run.Until("the way " .. way, function() return meter.curtain.opening ~= before end)
  Meter.Pace(false)
  Meter.Name("")
  local span = meter.BehindCurtain()
  if paced and (not longest[way] or span.wall > longest[way].wall) then longest[way] = span end
  run.Calm()
end

local function Enter(number, paced)
  Player().Info.Level = number
  run.Press("Play")
  run.Panel("StartLevel")
  Cross("to a level", paced, function() run.Press("Start") end)
  level.Settle()
end

local function Win()
  run.Until("the last bonus", function() return UIManager.Instance:Find("SuccessPanel") end, 120)
end

local function Leave(paced)
  run.Panel("SuccessPanel")
  Cross("home", paced, function() run.Press("Continue") end)
  run.Home()
  run.Seconds(3)
  if UIManager.Instance:Find("PanelNewQuest") then run.Press("Close") end
  run.Seconds(1)
end

local function Move()
  level.BestMove()
  level.Settle()
end

Player():AddInfiniteLifeTime(1800)
LivelyRow("people about, a clock")
Player():ClearInfiniteLife()
AutoPlotAIManager.Instance:DOPauseAutoPlot()
run.Home()
RestRow("home")
local cascades, bonuses = meter.Watch(), meter.Watch()
for at, number in ipairs(Levels) do
  Enter(number, true)
  if at == #Levels then
    LivelyRow("a level with its hint")
    local look = SwitchConfiguration.Instance
    local pause = look.IndicatedTime
    look.IndicatedTime = 2 * RestingFrames / 60 -- the next hint is the last for a while
    RestRow("level")
    look.IndicatedTime = pause
  end
  while not PuzzleGameMain.Instance:IsGameEnd() do cascades.Play("level " .. number, Move) end
  assert(PuzzleGameMain.Instance.Level.TrueForWin, "level " .. number .. " is lost")
  bonuses.Play("bonus of level " .. number, Win)
  Leave(true)
end
meter.WaitRow(("home to a level, longest of %d"):format(#Levels), longest["to a level"], 0.5)
meter.WaitRow(("a level to the home, longest of %d"):format(#Levels), longest.home, 0.5)
cascades.Row("worst frame of %d cascades")
bonuses.Row("worst frame of %d last bonuses")

local function Count()
  run.Seconds(35) -- what the last round began is over
  for _ = 1, 3 do Scripts.CollectAll() end -- what a collection ends may hold more
  local census = Meter.Census()
  for _ in pairs(listeners) do census.listeners = census.listeners + 1 end
  return census
end

local second
local gold, stars = Player().Gold, Player().Star
for round = 1, Rounds do
  Enter(RoundLevel, false)
  while not PuzzleGameMain.Instance:IsGameEnd() do Move() end
  Win()
  -- Every round shows the same numbers: the fonts keep the last 500 lines that they have set.
  Player():CostGold(Player().Gold - gold)
  Player():AddStar(stars - Player().Star)
  Leave(false)
  if round == 2 then second = Count() end
end
local growth = meter.Minus(Count(), second)
local rounds = (" from round 2 to %d"):format(Rounds)
meter.Row("growth of objects" .. rounds, growth.things, 0, "", "of " .. second.things)
meter.Row("growth of listeners" .. rounds, growth.listeners, 0, "", "of " .. second.listeners)
meter.Row("growth of memory" .. rounds, growth.heap // 1000, HeapJitter, "kB", ("of %d kB"):format(second.heap // 1000))
