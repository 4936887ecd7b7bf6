-- An impatient player taps everything as soon as it is visible. Each level is won immediately, and the run measures how
-- long it takes to reach the next board.
--   ./play --offscreen --no-draw --data /tmp/hurried --run tests/runs/Hurried.lua -- [WINS] [days=1] [twice]
--   WINS   number of levels; default 40
--   days   days that pass between two wins, so that live events begin and end; default 0
--   twice  every tap is a double tap
-- Prints the number of taps, the taps that had no effect with the panel on which they happened, and purchases that the
-- player made without having had time to see them ("unseen").
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local eyes = require("tests.runs.lib.eyes")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")
local words = require("tests.runs.lib.words").ReadArguments("WINS=40 days=0 twice")
math.randomseed(1)
Random.Seed(1)
run.StopAtFirstError()
run.InstallPacks()
run.WithTutorial, run.WithStory = false, true

-- Seconds: to notice something new, between two taps, and between the taps of a double tap.
local Glance, Pause, Again = 0.4, 0.4, 0.3
local Wait = 1 -- seconds that the player waits after a tap that had an effect
local Seen = 0.6
local Patience = 40

-- ---- Statistics

local sums = { taps = 0, lost = 0, early = 0, unseen = 0, seconds = 0 }
local lost = {}
local since, spot, seen, heard = 0, nil, nil, nil

local function DescribeSituation()
  local locks = {}
  for lock in pairs(UIManager.Instance.locks) do table.insert(locks, (lock:gsub("%d+", ""))) end
  table.sort(locks)
  local top = UIManager.Instance:Top()
  return (top and top.name or Scenes.Active()) .. " [" .. table.concat(locks, " ") .. "]"
end

local function CountLostTap(what, seconds)
  local entry = lost[what] or { count = 0, longest = 0 }
  lost[what] = { count = entry.count + 1, longest = math.max(entry.longest, seconds) }
end

-- How many seconds the player had seen the last tapped button. Stored at the tap, because the player only pays a moment
-- later: when the star has arrived or the panel has closed.
local pressedAfter = Seen
local function CheckSeenBeforePaying(what)
  if pressedAfter > Seen - 0.05 then return end
  CountLostTap("pays unseen: " .. what, pressedAfter)
  sums.unseen = sums.unseen + 1
end
run.Before("QuestManager.StartQuest", function() CheckSeenBeforePaying("a star") end)
run.Before("Tessel.Construct.UserInfoManager.CostGold", function() CheckSeenBeforePaying("gold") end)
run.Before("PuzzleGameMain.ForceEndGame", function() CheckSeenBeforePaying("the level") end)

-- Returns true if the button ignores taps on purpose: buttons that cost something or can't be undone don't react until
-- the player has had time to see them.
local function IsEarly(name, stood, button)
  if stood >= Seen then return false end
  return not button or button:Object():Get(SeenFirst) ~= nil
end

local function TapOnce(name, point, isHeard, button)
  local situation, stood = DescribeSituation(), Clock.Real() - since
  pressedAfter = button and not words.twice and stood or Seen -- double taps are checked by TapAgain()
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
  CountLostTap(("%s in %s"):format(kind, situation), stood)
end

-- The second tap of a double tap must not hit another button than the first.
local function TapAgain(point, first)
  run.Seconds(Again)
  local other, isReached = eyes.ButtonAt(point), false
  if other and first and other ~= first then other.Clicked:Add(function() isReached = true end) end
  run.Tap(point)
  if not isReached then return end
  sums.unseen = sums.unseen + 1
  CountLostTap("a second tap presses what came in between, in " .. DescribeSituation(), Again)
end

local lastTap = 0
local function Step()
  if not ClassMubuController.IsOpen() or Tessel.Construct.SceneSwitcher.Instance.IsSwitching then
    seen = nil
    return run.Frames(6)
  end
  local name, point, isHeard, button = eyes.FindNextTap()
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

-- ---- From a won level to the next board

local function OnBoard() return Scenes.Active() == "PuzzleGame" and PuzzleGameMain.IsGamePlaying and not PuzzleGameMain.Instance:IsGameEnd() and level.IsWaitingForMove() end

local function TapUntilBoard()
  local last, began = Clock.Real(), Clock.Real()
  local before = sums.taps
  while not OnBoard() do
    Step()
    if sums.taps ~= before then before, last = sums.taps, Clock.Real() end
    if Clock.Real() - last > Patience then
      run.Shot("Stuck")
      error("nothing to tap: " .. DescribeSituation() .. " " .. player.DescribeSituation())
    end
  end
  return Clock.Real() - began
end

run.WaitForScene("LoginScene")
TapUntilBoard()
print("win  level  taps  lost  seconds")
for win = 1, words.WINS do
  local taps, missed = sums.taps, sums.lost
  if not Player():IsLifeFull() then Player():AddLifeToMax("test") end
  if words.days > 0 then event.AdvanceClock(words.days * event.Day) end
  PuzzleGameMain.Instance.Level:EndGame(true)
  local seconds = TapUntilBoard()
  sums.seconds = sums.seconds + seconds
  print(("%3d  %5d  %4d  %4d  %7.1f"):format(win, Player().Info.Level, sums.taps - taps, sums.lost - missed, seconds))
end
print(("taps %d, too early %d, lost %d, paid unseen %d, %.0f s"):format(sums.taps, sums.early, sums.lost, sums.unseen, sums.seconds))
local entries = {}
for what, entry in pairs(lost) do table.insert(entries, ("%4d  %4.1f s  %s"):format(entry.count, entry.longest, what)) end
table.sort(entries, function(a, b) return a > b end)
print(table.concat(entries, "\n"))
