-- Taps, drags, holds and pinches at random, presses the back key, pauses the app and lets the network fail. From time
-- to time lib/player.lua takes over: it continues the story like a normal player, and fails if nothing reacts any more.
-- The run also fails after any uncaught error, or if a star or prize is lost or paid twice.
local run = require("tests.runs.lib.run")
local books = require("tests.runs.lib.books")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")

local monkey = {}

local random = math.random
local function OneOf(list) return list[random(#list)] end
local function Anywhere() return Vector2(random(0, Display.Width()), random(0, Display.Height())) end
local function Near(point, reach) return point + Vector2(random(-reach, reach), random(-reach, reach)) end
local function Middle() return Near(Vector2(Display.Width() / 2, Display.Height() / 2), Display.Height() // 3) end

local function AnyButton()
  local top = UIManager.Instance:Top()
  local buttons = (top and top.object or UIManager.Instance.ui.gameObject):FindAllInTree(Button)
  return #buttons > 0 and run.PointOf(OneOf(buttons)) or Anywhere()
end

local function TwoFingers(first, second, way)
  local starts = { first, second }
  for finger, start in ipairs(starts) do run.Finger("Press", start, finger) end
  for step = 1, 4 do
    for finger, start in ipairs(starts) do run.Finger("Move", start + way * (step * (finger == 1 and 1 or -1)), finger) end
  end
  for finger, start in ipairs(starts) do run.Finger("Release", start + way * (finger == 1 and 4 or -4), finger) end
end

local function Hold()
  local point = Middle()
  run.Finger("Press", point)
  run.Seconds(random() * 1.5)
  run.Finger("Release", point)
end

local function Swipe()
  local from = Middle()
  run.Drag(from, Near(from, 90), 2)
end

local function TapTwice()
  local point = random(2) == 1 and AnyButton() or Middle()
  for _, kind in ipairs({ "Press", "Release", "Press", "Release" }) do run.Finger(kind, point) end
end

-- Three presses of the back key within a second would quit the game.
local lastBack = 0
local function Back()
  if Clock.Time() - lastBack < 1.1 then return end
  lastBack = Clock.Time()
  run.Back()
end

local function SpoilNetwork()
  local fault = OneOf({ "", "", "status=500", "cut=10", "wrong", "page", "slow=50", "silent" })
  GameSetting.Instance.IsNetworkAvailable = true
  TesselHttpManager.Instance:Post(IpConfig.CombineUrl("state", false), '{ "faults": { "": "' .. fault .. '" } }', function() end, {}, -1)
  GameSetting.Instance.IsNetworkAvailable = random(4) > 1
end

-- Restarts the game a moment after a tap, to interrupt what the tap has started.
local function Restart()
  if random(2) == 1 then player.Act() else run.Tap(AnyButton()) end
  run.Frames(random(0, 60))
  player.StayAway()
end

-- Ends the level early, because random moves rarely reach its end.
local function EndLevelEarly()
  if not level.IsWaitingForMove() or TutorialManager.IsTutorialRunning() then return end
  if random(2) == 1 then PuzzleGameMain.Instance:SetMoveStep(1) else PuzzleGameMain.Instance.Level:EndGame(true) end
end

-- Gives the player items and gold. Otherwise the player could rarely pay for anything.
local function GiveItemsAndGold()
  if not Scenes.Active():find("Game$") then return end
  Player():AddItem(OneOf({ 10001, 10006, 10007, 60004, 60005, 60010 }), 1)
  Player():AddGold(100)
end

local function PlaySensibly()
  run.Seconds(0.45) -- otherwise the first tap could count as the second tap of a double tap
  local acts = random(8) == 1 and random(30) or random(5)
  -- If the server doesn't answer, every new download attempt takes 30 real seconds, so try only once.
  local function Downloads() return Scenes.Active() == "LoginScene" or UIManager.Instance:Find("PanelSplitPack") end
  player.PlayUntil(function(acted) return acted >= (Downloads() and 1 or acts) end)
  if player.IsAtRest() then books.CheckPayments() end
end

-- Each entry: how often it is chosen, relative to the others, and what it does.
local Deeds = {
  { 60, function() run.Tap(AnyButton()) end },
  { 30, function() run.Tap(Anywhere()) end },
  { 50, Swipe },
  { 15, function() run.Drag(Anywhere(), Anywhere(), random(12)) end },
  { 20, TapTwice },
  { 15, Hold },
  { 10, function() TwoFingers(Middle(), Middle(), Near(Vector2(0, 0), 40)) end },
  { 15, function() TwoFingers(AnyButton(), AnyButton(), Vector2(0, 0)) end },
  { 20, Back },
  { 25, function() run.Seconds(random()) end },
  { 4, function() player.StayAway(random(60)) end },
  { 1, function() player.StayAway(600) end },
  { 1, Restart },
  { 3, SpoilNetwork },
  { 3, EndLevelEarly },
  { 3, GiveItemsAndGold },
  { 1, function() run.Shot("Monkey") end }, -- saves a screenshot; only these frames are drawn
  { 12, PlaySensibly },
}

-- ---- Statistics of the panels, scenes and quests that were reached

local reached = {}
local played = 0 -- frames at home and in levels; loading frames are not counted, because there can be very many
local function Count(what) reached[what] = (reached[what] or 0) + 1 end

local function Watch()
  local open = UIManager.Open
  function UIManager.Instance:Open(name, data)
    Count(name)
    player.DisableQuit(name, data)
    return open(self, name, data)
  end
  local frames = run.Frames
  function run.Frames(count)
    frames(count)
    if Scenes.Active():find("Game$") and not player.WaitsForLoading() then played = played + (count or 1) end
  end
  run.Before("Tessel.Construct.SceneSwitcher.SwitchScene", function(_, scene) Count(scene) end)
  run.Before("QuestManager.StartQuest", function() Count("quests") end)
end

local function DescribeReached()
  local counts = {}
  for what, count in pairs(reached) do table.insert(counts, what .. " " .. count) end
  table.sort(counts)
  return table.concat(counts, ", ")
end

local function Progress() return ("level %d, day %d"):format(Player().Info.Level, QuestManager.Instance.CurrentQuestDayIndex + 1) end

-- Plays at random for this many frames. If `isOffline` is true, the game starts without a network, so the next chapter's
-- pack is not downloaded yet.
function monkey.Play(seed, frames, isOffline)
  math.randomseed(seed)
  Random.Seed(seed)
  Log.SetMinimumKind(LogKind.Error)
  run.StopAtFirstError()
  run.Until("the settings", function() return GameSetting.IsInstanceExist end)
  if isOffline then GameSetting.Instance.IsNetworkAvailable = false end
  run.WaitForScene("LoginScene")
  Watch()
  local bag = {}
  for _, deed in ipairs(Deeds) do
    for _ = 1, deed[1] do table.insert(bag, deed[2]) end
  end
  local start
  while played < frames do
    OneOf(bag)()
    start = start or Scenes.Active() == "ConstructGame" and Progress()
  end
  PlaySensibly()
  print(("Seed %d found nothing in %d frames, from %s to %s: %s"):format(seed, played, start, Progress(), DescribeReached()))
end

return monkey
