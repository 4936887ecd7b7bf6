-- Plays a week in one of two ways, and prints what the player saw, paid and waited for. By default the
-- player is in a hurry: taps 3 or 4 times a second, and taps the same spot again while nothing new is visible. With
-- "unhurried", the player looks first. tests/runs/paces plays both and prints them side by side.
--   SEED       decides which levels are lost, and where the player taps on the board
--   LEVELS     levels per day; default 5
--   days=      default 7
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local eyes = require("tests.runs.lib.eyes")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")
local tutorial = require("tests.runs.lib.tutorial")
local words = require("tests.runs.lib.words").ReadArguments("SEED=1 LEVELS=5 days=7 unhurried")
math.randomseed(words.SEED)
Random.Seed(words.SEED)
run.StopAtFirstError()
run.InstallPacks()
run.WithStory = true

local Pause = words.unhurried and 1 or 0.28 -- seconds between two taps
-- Returns the seconds that the player needs to understand something new.
local function ReactionTime() return words.unhurried and 1.2 or 0.3 + math.random() end
local WinRate = 0.7
local Patience = 60
local Doubt = 3 -- after this many seconds of taps without effect, the player stops and looks

-- ---- Statistics

run.WaitForScene("LoginScene")
local Order = { "letters", "news", "offers", "events", "lessons", "lessons lost", "prizes", "gold spent", "moves bought", "closed unseen", "seconds to a greeting",
                "seconds at home", "seconds in all" }
local sums, greetings = {}, {}
for _, what in ipairs(Order) do sums[what] = 0 end
local function Add(what, amount) sums[what] = sums[what] + (amount or 1) end

local Kinds = { PanelDailyReward = "letters", PanelUpdateVersionReward = "news", PanelSpecialOffer = "offers", PanelPack = "offers", PanelGameAd = "offers",
                PanelDayOverBonus2 = "prizes", PanelMainLineActivity = "events", PanelEndless = "events", PanelTripInvitation = "events" }

local homeSince -- when the player entered the home scene; nil elsewhere, and after the first automatic window
local open, pop
open = UIManager.Open
function UIManager.Instance:Open(name, data)
  local panel = open(self, name, data)
  local kind = Kinds[name] or name:find("/CSP") and "events"
  if not panel or not kind or Scenes.Active() ~= "ConstructGame" or data and data.fromStartLevel then return panel end
  Add(kind)
  greetings[panel] = true
  if homeSince and kind ~= "prizes" then
    sums["seconds to a greeting"] = math.max(sums["seconds to a greeting"], Clock.Time() - homeSince)
  end
  homeSince = nil
  print(("  day %d, level %d: %s"):format(words.day, Player().Info.Level, name))
  return panel
end
local isBlind = false -- true while the player taps without having seen what is there now
pop = UIManager.Pop
-- Counts the automatic panels that the player closes without having seen them.
function UIManager.Instance:Pop(panel)
  if greetings[panel] and not panel.closing and isBlind then
    Add("closed unseen")
    print(("  %s is closed unseen"):format(panel.name))
  end
  pop(self, panel)
end

local pay
pay = Override("Tessel.Construct.UserInfoManager.CostGold", function(me, cost, ...)
  local paid = pay(me, cost, ...)
  if paid then
    Add("gold spent", cost)
    if Scenes.Active() == "PuzzleGame" then Add("moves bought") end
  end
  return paid
end)

local Boosters = { [15] = 13, [20] = 19, [25] = 25 } -- key: number of a tutorial, value: level before which it is shown
local function CountLessons()
  sums.lessons = #Player().Info.FinishedTutorial
  for lesson, level in pairs(Boosters) do
    if Player().Info.Level > level and not TutorialManager.Instance:IsTutorialFinished(lesson) then Add("lessons lost") end
  end
end

-- ---- The player's taps

local spot, last, known, seen, due = nil, 0, nil, nil, 0

-- Returns the name and position of something that has been visible for long enough, so that the player would tap it.
-- Returns nil if there is nothing; a player in a hurry then taps the last spot again.
local function Aim()
  local lesson = tutorial.WaitingPanel()
  local name, point
  if lesson then name = tostring(lesson.shown) else name, point = eyes.FindNextTap() end
  if name ~= seen then seen, due = name, Clock.Time() + ReactionTime() end
  if name and Clock.Time() >= due then return name, point, lesson end
end

local function TapAsPlayerWould()
  if Clock.Time() - last < Pause then return end
  local name, point, lesson = Aim()
  if lesson and name then
    last = Clock.Time()
    return tutorial.FollowStep(lesson)
  end
  if not point and (words.unhurried or not spot) then return end
  -- An unhurried player waits for the effect of a tap before tapping the same thing again.
  if name and words.unhurried and name == known and Clock.Time() - last < 2.5 then return end
  spot, last, known = point or spot, Clock.Time(), name
  if name and last > due + Doubt then last, due = last + Pause, last end
  isBlind = not name
  run.Tap(spot)
  isBlind = false
end

-- ---- The player's levels

local function OnBoard() return Scenes.Active() == "PuzzleGame" and PuzzleGameMain.IsGamePlaying and not PuzzleGameMain.Instance:IsGameEnd() end

local function IsUp() return rawget(_G, "UIManager") and ClassMubuController.IsOpen() and not Tessel.Construct.SceneSwitcher.Instance.IsSwitching end

local function TapUntil(goal, isDone)
  local began, day = Clock.Time(), Clock.Time()
  while not isDone() do
    if IsUp() then
      local atHome = Scenes.Active() == "ConstructGame"
      if atHome and homeSince == nil then homeSince = Clock.Time() elseif not atHome then homeSince = nil end
      TapAsPlayerWould()
    end
    run.Frames(3)
    if Clock.Time() - began > Patience * 10 then
      run.Shot("Stuck")
      error(("%s: %s sees %s"):format(goal, player.DescribeSituation(), tostring(seen)))
    end
  end
  return Clock.Time() - day
end

local function Settled() return OnBoard() and not TutorialManager.IsTutorialRunning() and not UIManager.Instance:Top() and level.IsWaitingForMove() end

-- In a hurry, the player first taps somewhere on the board a few times.
local function PlayLevel(wins)
  local game = PuzzleGameMain.Instance
  if not words.unhurried then
    spot = level.PointOf(math.random(1, 7), math.random(1, 7))
    for _ = 1, 4 do
      run.Tap(spot)
      run.Seconds(Pause)
    end
    level.WaitForMove()
  end
  if wins then return game.Level:EndGame(true) end
  level.Move()
  level.WaitForMove()
  if not game:IsGameEnd() then game:SetMoveStep(0) end
end

for day = 1, words.days do
  words.day = day
  if day > 1 then
    event.AdvanceClock(event.Day)
    local news = '{ "players": { "%s": { "mails": [{ "Id": %d, "MailType": "ANNOUNCEMENT", "ImageURL": "%s" }] } } }'
    run.CallServer("state", news:format(Player().Info.UDID, 1000 + day, IpConfig.CombineUrl("pictures/night.jpg", false)))
    player.StayAway()
    run.Until("the game to begin anew", function() return Scenes.Active() ~= "ConstructGame" end)
  end
  for at = 1, words.LEVELS do
    Add("seconds at home", TapUntil("the way to a board", Settled))
    if not Player():IsLifeFull() then Player():AddLifeToMax("test") end
    PlayLevel(at == words.LEVELS or math.random() < WinRate) -- the last level of a day is always won
  end
  TapUntil("home", function() return Scenes.Active() == "ConstructGame" end)
end
CountLessons()
sums["seconds in all"] = Clock.Time()
for _, what in ipairs(Order) do print(("%-24s%8.0f"):format(what, sums[what])) end
