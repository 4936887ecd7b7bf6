-- Wins levels during live events, and ends each win in another way: the bonus for the remaining moves is watched,
-- skipped, left for hours, or interrupted by a restart or a kill; the server doesn't answer; or the clock is wrong.
-- Checks that each live event counts each win exactly once. Start it with tests/runs/wins, which also kills the game.
-- Continues with the save in the data folder, if there is one.
local run = require("tests.runs.lib.run")
local books = require("tests.runs.lib.books")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")
local tutorial = require("tests.runs.lib.tutorial")

local words = require("tests.runs.lib.words").ReadArguments("SEED=1 WINS=50")
local seed, count = words.SEED, words.WINS
math.randomseed(seed, books.Count(""))
Random.Seed(seed + books.Count(""))
run.WithOffers, run.WithLetters, run.Quiet = false, false, true
run.StopAtFirstError()
for _, text in ipairs({ "[NetworkManager]", "getactivitystate" }) do AllowErrors(text) end

-- Enables two events that are disabled in the released game.
event.Enable("Act_PocketBuilding", PocketBuildingActivity)
Override("LeagueManager.Enabled", function() return true end)

-- Keeps live events from starting scenes and opening panels. These would interrupt this script, and the player could
-- spend tokens there that CheckWinsCountedAtHome() counts.
Override("ScreenplayManager.StartScreenplay", function(_, name, onEnd)
  if onEnd then onEnd(false, name) end
end)
Override("ActivityUtil.OpenPanel", function() return false end)

local Moves = 10 -- each level is won with this many moves left
local Sea, Dare = "Act_SublineConstruct_Hawaii_2020", "Act_InfiniteLevel"

local function Kill()
  print("kill now")
  while true do end
end
local function ChangeServerState(changes) run.CallServer("state", changes) end

-- Checks in the home scene that the live events have counted every win. Waits for the server's answer first, because
-- some events are only known after it.
local function CheckWinsCountedAtHome()
  player.PlayUntil(player.IsAtRest)
  if books.Last("silent ") ~= "yes" then
    run.Until("the server's events", function() return ActivityManager.Instance.HasRemoteAnswered end, 60)
    run.Until("the answers", function() return TesselHttpManager.Instance:IsIdle() end)
  end
  books.CheckWinsCounted()
end

-- ---- The ways to end a win

local function WaitDuringBonus(frames)
  local game = PuzzleGameMain.Instance
  for _ = 1, frames do
    if not PuzzleGameMain.IsGamePlaying or game.State == GameState.GameOver then return end
    run.Frames()
  end
end
local function WaitDuringPartOfBonus() WaitDuringBonus(math.random(700)) end

local Ends = {
  watched = function() WaitDuringBonus(5000) end,
  skipped = function() end,
  killed = function()
    WaitDuringPartOfBonus()
    Kill()
  end,
  restarted = function()
    WaitDuringPartOfBonus()
    RestarterManager.Instance:KillAndRestartGame()
    run.Until("the loading", function() return Scenes.Active() == "LoginScene" end)
  end,
  leftApp = function()
    WaitDuringPartOfBonus()
    player.StayAway()
  end,
  unheard = function()
    ChangeServerState(('{"faults": {"%s": "status=500"}}'):format(math.random(2) == 1 and "getactivitystate" or "getleaguedata"))
    books.Note("silent yes")
    WaitDuringPartOfBonus()
    Kill()
  end,
  -- Kills the game. At its next start, the device's clock is wrong by up to 20 days.
  late = function()
    WaitDuringBonus(5000)
    player.PlayUntil(player.IsAtRest)
    books.Note("clock wrong")
    TimeUtility.SaveTimeOffset(math.random(-20, 20) * event.Day)
    Kill()
  end,
}
local Names = {}
for name in pairs(Ends) do table.insert(Names, name) end
table.sort(Names)

-- ---- The game

local function Begin()
  event.MeetConditions("QuestFin-Eq,quest_garden_d2_swing|RegDays-Ge,10|Level-Ge," .. 60 - math.random(50))
  ChangeServerState('{"events": {"Act_Double_Construct": null}}') -- removes an event that would make wins count twice on one day
  Player():SaveData()
  books.Note("begun")
end

-- The calendar of live events repeats every two weeks. After every ten wins, moves the clock to another day of this
-- calendar, with other events.
local Days = { 0, 3, 6, 8, 11 }
local function MoveClockToOtherEvents()
  local set = "set " .. books.Count("wins ") // 10
  if books.Count(set) > 0 then return end
  books.Note(set)
  local hour = Days[(seed + books.Count("set ")) % #Days + 1] * 24 + math.random(20)
  event.AdvanceClock((hour * 3600 - TimeUtility.GetTimeStamp() + 1704067200) % (14 * event.Day))
  event.ReenterHome()
end

-- Starts the next level of the story, or one of Act_InfiniteLevel after the last level, or sometimes a level of the
-- seaside event. Returns false if the level ended after the first move.
local function Enter()
  local sea = ActivityManager.Instance:GetActivity(Sea)
  if not Player():HasLife() then Player():AddLifeToMax() end
  if sea and sea.SublineConstructActOpen and not sea.IsLevelFinish and sea.CanRetry and math.random(3) == 1 then
    sea:OpenSublineLevelPanel()
  elseif GameLevelManager.CurrentLevel > GameLevelManager.LevelCount then
    local dare = InfiniteLevelActivity.Instance
    UIManager.Instance:Open("StartLevel", { InExtraLevel = true, ExtraLevel = dare:GetLevel(), SpecialTitle = dare:GetLevelTitle(), FromActivity = Dare })
  else
    UIManager.Instance:Open("StartLevel")
  end
  run.WaitForPanel("StartLevel")
  level.Start()
  level.WaitForMove()
  level.Move()
  return level.WaitForMove()
end

-- Wins the level as if its last target had just been met: the board still moves, but the win is stored in the next
-- frame.
local function WinWhileBoardMoves()
  Override("PuzzleTargetHandler.IsTargetsWillComplete", function() return true end)
  PuzzleGameMain.PuzzleScene:CheckTargetState()
  Override("PuzzleTargetHandler.IsTargetsWillComplete", nil)
  run.Frames(2)
end

-- Sets the phone's clock wrong by five minutes, until the server sends the time.
local function SpoilClock()
  local time = TimeUtility.GetTimeStamp() - TimeUtility.CHEAT_TIME_OFFSET + (math.random(2) * 2 - 3) * 300
  UnbiasedTime.Instance:OnResponseGetNetTime(PostResponseType.Success, Protocol.GetServerUTCTimeResponse({ ServerUTCTimeStamp = time }))
  run.Seconds(2)
end
local function MendClock()
  UnbiasedTime.Instance:GetServerUTCTime()
  run.Seconds(2)
end

tutorial.MarkFinished(60)
run.InstallPacks()
-- This start of the game has a wrong clock. Kills the game while it loads, or after the player has seen the events of
-- that day.
if books.Last("clock ") == "wrong" then
  if math.random(2) == 1 then
    run.Frames(math.random(200))
  else
    run.WaitForHome()
    player.PlayUntil(player.IsAtRest)
  end
  TimeUtility.SaveTimeOffset(0)
  books.Note("clock right")
  Kill()
end

run.WaitForHome()
if books.Count("begun") == 0 then Begin() end
CheckWinsCountedAtHome()
while books.Count("wins ") < count do
  MoveClockToOtherEvents()
  local isSilent = books.Last("silent ") == "yes"
  if isSilent and math.random(2) == 1 then
    ChangeServerState('{"faults": {"getactivitystate": null, "getleaguedata": null}}')
    books.Note("silent no")
    event.AdvanceClock(700)
    CheckWinsCountedAtHome()
  end
  local isClockWrong = math.random(4) == 1
  if isClockWrong then SpoilClock() end
  local isPlaying = Enter()
  if isClockWrong then MendClock() end
  if isPlaying then
    local way = Names[math.random(#Names)]
    local game = PuzzleGameMain.Instance
    game:SetMoveStep(Moves)
    local least = game.Level.LevelRawData.Coin + 3 * Moves
    books.Note(("wins %s %d %d"):format(way, least, least + 9 * Moves))
    print(("%d, level %d: %s"):format(books.Count("wins "), Player().Info.Level, way))
    WinWhileBoardMoves()
    Ends[way]()
  end
  CheckWinsCountedAtHome()
end
print(books.Count("wins ") .. " wins, each counted once by every live event: it is over")
