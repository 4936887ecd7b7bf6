-- A week of a player who looks in twenty times a day, ten minutes to four hours apart, and leaves the game wherever he is.
-- tests/runs/returns begins the game anew beside each return, with the same save: both write down what they show.
--   SEED
--   copies=         the folder for the saves with which it begins anew
--   left= at=       it has begun anew: where he had left it, and when it is looked at
local words = require("tests.runs.lib.words").Read("SEED=1 copies= left= at=0")
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
math.randomseed(words.SEED)
run.WithLetters, run.WithOffers, run.Quiet = true, true, true

local Days, VisitsADay = 7, 20
local Pause = 30 -- seconds until it is looked at, and until it is looked at again without what greets him

-- ---- What is shown

local Panels = { "PanelShop", "PanelProfile", "PanelFriends", "PanelNewQuest", "LifeBuy" }
local function IsPanel(name) return table.concat(Panels, " "):find(name, 1, true) ~= nil end

local function Shown(name, object)
  local lines = {}
  local function Note(part, value)
    local place, above = part:Object():Name(), part:Object():Parent()
    while above and above ~= object do place, above = above:Name() .. "/" .. place, above:Parent() end
    local isOfProgram = place:find("NewProfile", 1, true) -- a new picture's mark, which ends with it
    if not isOfProgram then table.insert(lines, ("%s %s: %s"):format(name, place, tostring(value):gsub("\n", " "))) end
  end
  for _, label in ipairs(object:AllBelow(TextGraphic)) do Note(label, label:Text()) end
  for _, button in ipairs(object:AllBelow(Button)) do Note(button, button:Interactable()) end
  table.sort(lines)
  return table.concat(lines, "\n") .. "\n"
end

local function ShownBy(name)
  local panel = UIManager.Instance:Find(name) or UIManager.Instance:Open(name)
  run.Seconds(2)
  local shown = Shown(name, panel.object)
  run.Back()
  run.Gone(name)
  return shown
end

local function WaitUntil(time)
  assert(TimeUtility.GetTimeStamp() <= time, "it comes too late")
  run.Until("the time", function() return TimeUtility.GetTimeStamp() >= time end)
end

local hasLetter = false
run.Before("DailyRewardManager.ShowDailyReward", function() hasLetter = true end)

-- A panel that was left open comes first. The rest is looked at once nothing greets him any more.
local function Describe(left, at, folder)
  WaitUntil(at)
  local shown = IsPanel(left) and ShownBy(left) or ""
  event.EndGreetings()
  WaitUntil(at + Pause)
  shown = ("%sgreeted by the letter of the day: %s\n%s"):format(shown, hasLetter, Shown("home", run.Node().object))
  for _, name in ipairs(Panels) do shown = shown .. ShownBy(name) end
  Files.WriteText(folder .. "/shown.txt", shown)
end

run.HavePacks()
require("tests.runs.lib.tutorial").Know(60)
run.Home()
if words.left then
  event.EndGreetings()
  return Describe(words.left, words.at, Paths.Persistent())
end

-- ---- The week

local function QuitLevel()
  run.Back()
  run.Panel("PanelLevelQuit")
  run.Press("Quit")
  run.Home()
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
  { "lost level", function() level.Enter() level.Lose() run.Panel("StartLevel") end, function() run.Press("Close") run.Home() end },
}
for _, name in ipairs(Panels) do
  table.insert(places, { name, function() UIManager.Instance:Open(name) run.Calm() end })
end

event.Give("Level-Ge,30|ChapDay-Ge,ch2d2|RegDays-Ge,4")
Player():SaveData()
event.Return()
Friends.SignIn(function() end)
run.Collect()
for visit = 1, Days * VisitsADay do
  event.EndGreetings()
  DailyRewardManager.Instance:TrySaveDailyRewardInfo(function() end, function() end) -- he has opened it
  Player():AddLifeToMax()
  if math.random(3) == 1 then
    Player().Info.Level = math.min(GameLevelManager.LevelCount - 1, Player().Info.Level) -- he wins one, and may enter another
    level.WinOne()
    event.EndGreetings()
  end
  local left, go, back = table.unpack(places[math.random(#places)])
  if go then go() end
  local last = ConstructManager.Instance.PuzzleResult
  last.ContinuousSuccessCount, last.ContinuousFailCount = 0, 0 -- a game that begins anew knows of no streak that brings an offer
  run.Server("state", ('{ "players": { "1005": { "record": { "UData": { "Level": %d } } } } }'):format(40 + visit))
  run.Seconds(5) -- what he has done has gone up
  hasLetter = false
  LieAside(1)
  local copy = ("%s/%d"):format(words.copies, visit)
  Copy(Paths.Persistent(), copy)
  LieAside(math.random(10, 239) * 60)
  Files.WriteText(copy .. "/clock", ("%020d%s"):format(Clock.UtcTicks(), Files.ReadText(copy .. "/clock"):sub(21)))
  local at = TimeUtility.GetTimeStamp() + Pause
  run.Seconds(3)
  if back then back() end
  Describe(left, at, copy)
  print(("%d %d %s"):format(visit, at, left))
end
