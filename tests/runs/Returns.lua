-- Plays a week in which the player opens the game twenty times a day, after breaks of 10 minutes to 4 hours, and leaves
-- it in different places. At each return, tests/runs/returns also starts a new game with the same save. Both write what
-- they show to shown.txt, and the texts must be equal.
--   SEED
--   copies=         folder for the copies of the save
--   left= at=       only for the newly started game: the place where the player had left, and the time at which to look
local words = require("tests.runs.lib.words").ReadArguments("SEED=1 copies= left= at=0")
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
math.randomseed(words.SEED)
run.WithLetters, run.WithOffers, run.Quiet = true, true, true

local Days, VisitsADay = 7, 20
-- Seconds between the return and the first look at the screen, and between the first and the second look. By then all
-- automatic windows are closed.
local Pause = 30

-- ---- What the screen shows

local Panels = { "PanelShop", "PanelProfile", "PanelFriends", "PanelNewQuest", "LifeBuy" }
local function IsPanel(name) return table.concat(Panels, " "):find(name, 1, true) ~= nil end

local function DescribeContents(name, object)
  local lines = {}
  local function Note(part, value)
    local place, above = part:Object():Name(), part:Object():Parent()
    while above and above ~= object do place, above = above:Name() .. "/" .. place, above:Parent() end
    -- Skips the badge of a new profile picture, because the save doesn't contain it.
    local isOfProgram = place:find("NewProfile", 1, true)
    if not isOfProgram then table.insert(lines, ("%s %s: %s"):format(name, place, tostring(value):gsub("\n", " "))) end
  end
  for _, label in ipairs(object:FindAllInTree(TextGraphic)) do Note(label, label:Text()) end
  for _, button in ipairs(object:FindAllInTree(Button)) do Note(button, button:Interactable()) end
  table.sort(lines)
  return table.concat(lines, "\n") .. "\n"
end

local function DescribePanel(name)
  local panel = UIManager.Instance:Find(name) or UIManager.Instance:Open(name)
  run.Seconds(2)
  local shown = DescribeContents(name, panel.object)
  run.Back()
  run.WaitUntilClosed(name)
  return shown
end

local function WaitUntil(time)
  assert(TimeUtility.GetTimeStamp() <= time, "the event came too late")
  run.Until("the time", function() return TimeUtility.GetTimeStamp() >= time end)
end

local hasLetter = false
run.Before("DailyRewardManager.ShowDailyReward", function() hasLetter = true end)

-- Opens the pop-up that exchanges the unused tokens of the courtyard event for gold. The game opens this pop-up when
-- the player enters the home scene. So a newly started game has already shown the pop-up, but a resumed game would only
-- show it after the next level.
local function ExchangeCourtyardTokens()
  local courtyard = ActivityManager.Instance:GetActivity("Act_Construct_LunarFestival_2020")
  if courtyard:OpenRecyclePanel() then event.CloseGreetings() end
end

-- Writes what the game shows to a file. First the panel that was left open, then the other panels, after all automatic
-- windows are closed.
local function Describe(left, at, folder)
  WaitUntil(at)
  local shown = IsPanel(left) and DescribePanel(left) or ""
  event.CloseGreetings()
  if not words.left then ExchangeCourtyardTokens() end
  WaitUntil(at + Pause)
  run.Frames(2) -- until all countdowns show the new second
  shown = ("%sgreeted by the letter of the day: %s\n%s"):format(shown, hasLetter, DescribeContents("home", run.SceneUi().object))
  for _, name in ipairs(Panels) do shown = shown .. DescribePanel(name) end
  Files.WriteText(folder .. "/shown.txt", shown)
end

run.InstallPacks()
require("tests.runs.lib.tutorial").MarkFinished(60)
run.WaitForHome()
if words.left then
  event.CloseGreetings()
  return Describe(words.left, words.at, Paths.Persistent())
end

-- ---- The week

local function QuitLevel()
  run.Back()
  run.WaitForPanel("PanelLevelQuit")
  run.Press("Quit")
  run.WaitForHome()
end

local function Copy(from, to)
  Files.MakeFolder(to)
  for _, name in ipairs(Files.List(from)) do Files.Copy(from .. "/" .. name, to .. "/" .. name) end
  for _, name in ipairs(Files.ListFolders(from)) do Copy(from .. "/" .. name, to .. "/" .. name) end
end

local places = {
  { "home" },
  { "without lives", function() Player():SetLife(0) end },
  { "level", level.Enter, QuitLevel },
  { "lost level", function() level.Enter() level.Lose() run.WaitForPanel("StartLevel") end, function() run.Press("Close") run.WaitForHome() end },
}
for _, name in ipairs(Panels) do
  table.insert(places, { name, function() UIManager.Instance:Open(name) run.WaitUntilReady() end })
end

event.MeetConditions("Level-Ge,30|ChapDay-Ge,ch2d2|RegDays-Ge,4")
Player():SaveData()
event.ReenterHome()
Friends.SignIn(function() end)
run.CollectPrizes()
for visit = 1, Days * VisitsADay do
  event.CloseGreetings()
  -- Marks the daily reward as claimed.
  DailyRewardManager.Instance:TrySaveDailyRewardInfo(function() end, function() end)
  Player():AddLifeToMax()
  if math.random(3) == 1 then
    -- Sets the player back if this is the last level, so that a level is left after the win.
    Player().Info.Level = math.min(GameLevelManager.LevelCount - 1, Player().Info.Level)
    level.WinNextLevel()
    event.CloseGreetings()
  end
  local left, go, back = table.unpack(places[math.random(#places)])
  if go then go() end
  local last = ConstructManager.Instance.PuzzleResult
  -- Resets the streak of wins or losses, because a streak may trigger an offer. The new game that tests/runs/returns
  -- starts with the same save doesn't know the streak, so it wouldn't show this offer.
  last.ContinuousSuccessCount, last.ContinuousFailCount = 0, 0
  run.CallServer("state", ('{ "players": { "1005": { "record": { "UData": { "Level": %d } } } } }'):format(40 + visit))
  run.Seconds(5) -- long enough to upload the save
  hasLetter = false
  PutInBackground(1)
  local copy = ("%s/%d"):format(words.copies, visit)
  Copy(Paths.Persistent(), copy)
  PutInBackground(math.random(10, 239) * 60)
  Files.WriteText(copy .. "/clock", ("%020d%s"):format(Clock.UtcTicks(), Files.ReadText(copy .. "/clock"):sub(21)))
  local at = TimeUtility.GetTimeStamp() + Pause
  run.Seconds(3)
  if back then back() end
  Describe(left, at, copy)
  print(("%d %d %s"):format(visit, at, left))
end
