-- Somebody in a hurry: from each decided win to the next board he taps what he sees next, at home, in scenes and in events.
--   ./play --offscreen --no-draw --data /tmp/hurried --run tests/runs/Hurried.lua -- [WINS] [days=1] [twice]
-- It tells how many taps that takes, how many of them nobody hears and what was seen and deaf, and fails when he pays for
-- what he cannot have seen.
-- days   goes by between two wins, so that live events come and go
-- twice  each tap comes twice, as by a nervous thumb
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local eyes = require("tests.runs.lib.eyes")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")
local words = require("tests.runs.lib.words").Read("WINS=40 days=0 twice")
math.randomseed(1)
Random.Seed(1)
run.FailAtOnce()
run.HavePacks()
run.WithTutorial, run.WithStory = false, true

local Glance, Pause, Again = 0.4, 0.4, 0.3 -- seconds: of a look, between his taps, and between two of a nervous thumb
local Wait = 1 -- for what has heard him
local Seen = 0.6
local Patience = 40

-- ---- What it comes to

local sums = { taps = 0, lost = 0, early = 0, unseen = 0, seconds = 0 }
local lost = {}
local since, spot, seen, heard = 0, nil, nil, nil

local function Situation()
  local locks = {}
  for lock in pairs(UIManager.Instance.locks) do table.insert(locks, (lock:gsub("%d+", ""))) end
  table.sort(locks)
  local top = UIManager.Instance:Top()
  return (top and top.name or Scenes.Active()) .. " [" .. table.concat(locks, " ") .. "]"
end

local function Count(what, seconds)
  local entry = lost[what] or { count = 0, longest = 0 }
  lost[what] = { count = entry.count + 1, longest = math.max(entry.longest, seconds) }
end

-- The price of what he has pressed last is paid when a star has flown there, or a panel has closed.
local pressedAfter = Seen
local function Pays(what)
  if pressedAfter > Seen - 0.05 then return end
  Count("pays unseen: " .. what, pressedAfter)
  sums.unseen = sums.unseen + 1
end
run.Before("QuestManager.StartQuest", function() Pays("a star") end)
run.Before("Tessel.Construct.UserInfoManager.CostGold", function() Pays("gold") end)
run.Before("PuzzleGameMain.ForceEndGame", function() Pays("the level") end)

-- What costs something, or would end what he has not seen, is deaf at first.
local function IsEarly(name, stood, button)
  if stood >= Seen then return false end
  return not button or button:Object():Get(SeenFirst) ~= nil
end

local function TapOnce(name, point, isHeard, button)
  local situation, stood = Situation(), Clock.Real() - since
  pressedAfter = button and not words.twice and stood or Seen -- between two taps he sees nothing come
  run.Tap(point)
  run.Frames(1)
  sums.taps = sums.taps + 1
  if isHeard() then return true end
  if IsEarly(name, stood, button) then
    sums.early = sums.early + 1
    return false
  end
  sums.lost = sums.lost + 1
  local kind = name:find("^talk") and "talk" or name:find("_d%d") and "a quest" or name
  Count(("%s in %s"):format(kind, situation), stood)
end

-- The second tap of two is meant for the same thing, and reaches no other.
local function TapAgain(point, first)
  run.Seconds(Again)
  local other, isReached = eyes.ButtonAt(point), false
  if other and first and other ~= first then other.Clicked:Add(function() isReached = true end) end
  run.Tap(point)
  if not isReached then return end
  sums.unseen = sums.unseen + 1
  Count("a second tap presses what came in between, in " .. Situation(), Again)
end

local lastTap = 0
local function Step()
  if not ClassMubuController.IsOpen() or Tessel.Construct.SceneSwitcher.Instance.IsSwitching then
    seen = nil
    return run.Frames(6)
  end
  local name, point, isHeard, button = eyes.Next()
  local isSame = name and name == seen and Vector2.Distance(point, spot) < 20
  if not isSame then since = Clock.Real() end
  seen, spot = name, point
  if not isSame then heard = nil end
  if not name or heard and Clock.Real() - heard < Wait then return run.Frames(3) end
  if Clock.Real() - since < Glance or Clock.Real() - lastTap < Pause then return run.Frames(3) end
  lastTap = Clock.Real()
  local first = eyes.ButtonAt(point)
  heard = TapOnce(name, point, isHeard, button) and lastTap
  if words.twice then TapAgain(point, first) end
end

-- ---- The way

local function OnBoard() return Scenes.Active() == "PuzzleGame" and PuzzleGameMain.IsGamePlaying and not PuzzleGameMain.Instance:IsGameEnd() and level.Waits() end

local function UntilBoard()
  local last, began = Clock.Real(), Clock.Real()
  local before = sums.taps
  while not OnBoard() do
    Step()
    if sums.taps ~= before then before, last = sums.taps, Clock.Real() end
    if Clock.Real() - last > Patience then
      run.Shot("Stuck")
      error("nothing to tap: " .. Situation() .. " " .. player.Situation())
    end
  end
  return Clock.Real() - began
end

run.Scene("LoginScene")
UntilBoard()
print("win  level  taps  lost  seconds")
for win = 1, words.WINS do
  local taps, missed = sums.taps, sums.lost
  if not Player():IsLifeFull() then Player():AddLifeToMax("test") end
  if words.days > 0 then event.Wait(words.days * event.Day) end
  PuzzleGameMain.Instance.Level:EndGame(true)
  local seconds = UntilBoard()
  sums.seconds = sums.seconds + seconds
  print(("%3d  %5d  %4d  %4d  %7.1f"):format(win, Player().Info.Level, sums.taps - taps, sums.lost - missed, seconds))
end
print(("taps %d, too early %d, lost %d, paid unseen %d, %.0f s"):format(sums.taps, sums.early, sums.lost, sums.unseen, sums.seconds))
local entries = {}
for what, entry in pairs(lost) do table.insert(entries, ("%4d  %4.1f s  %s"):format(entry.count, entry.longest, what)) end
table.sort(entries, function(a, b) return a > b end)
print(table.concat(entries, "\n"))
