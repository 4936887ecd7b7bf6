-- Plays a year in which the player never pays real money, returns every few days and plays one or two levels of
-- whatever is open. The clock is moved on the server. Fails if there is nothing to play. Prints the panels that opened
-- by themselves at each visit, and at the end what the player earned and spent.
--   ./play --offscreen --no-draw --data build/year --run tests/runs/Year.lua -- [SEED] [visits=N] [days=N between them] [kill=SAVES]
--   visits  default 90
--   days    longest break between two visits; default 7
--   kill    for tests/runs/kills: the game is killed at one of the next SAVES saves, or up to 10 seconds later
-- Continues with the save in the data folder, if there is one. Takes 3 minutes.
local run = require("tests.runs.lib.run")
local books = require("tests.runs.lib.books")
local ledger = require("tests.runs.lib.ledger")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")

local words = require("tests.runs.lib.words").ReadArguments("SEED=1 visits=90 days=7 kill=")
math.randomseed(words.SEED, books.Count(""))
Random.Seed(words.SEED + books.Count(""))
run.StopAtFirstError()
run.Quiet = true

local WinRate = 0.6 -- the same rate as in Story.lua
local isGreeted, windows, tries, turns = true, {}, 0, 0

local Asked = { StartLevel = true, LifeBuy = true, PanelRebuy = true, PanelItemReward = true, PanelDecorateBuy = true,
  ["ConstructAct/LunarFestival/CSPDecDoneTip"] = true } -- these panels open after a press, not by themselves

-- Counts a panel that has opened by itself. A prize that opens on top of a panel belongs to that panel, and isn't
-- counted.
local lastWindow
local function CountWindow(window)
  if window == lastWindow or Asked[window.name] then return end
  lastWindow = window
  table.insert(windows, window.name)
end

function player.BeforeAction(kind, name)
  if words.kill then print(("level %d, gold %d: %s %s"):format(Player().Info.Level, Player().Gold, kind, name)) end
  if kind == "home" then turns = turns + 1 end
  if name == "SuccessPanel" then
    tries = tries + 1
    books.Note(("won %d %d"):format(Player().Info.Level, Player().Gold))
  end
  if kind == "panel" and isGreeted and Scenes.Active() == "ConstructGame" then CountWindow(UIManager.Instance.layers.Stack[1]) end
end
run.Before("GameMain.DoWhileLevelFailed", function() tries = tries + 1 end)

-- Ends each level after the first move. Other test scripts play levels in full.
local lastLevel
local act = player.Act
function player.Act()
  local game = Scenes.Active() == "PuzzleGame" and PuzzleGameMain.Instance
  if game and game ~= lastLevel and not UIManager.Instance:Top() and not TutorialManager.IsTutorialRunning() and level.IsWaitingForMove() then
    lastLevel = game
    level.Move()
    if level.WaitForMove() then
      local wins = math.random() < WinRate
      game:SetMoveStep(wins and 5 or 1)
      if wins then game.Level:EndGame(true) end
    end
    return true
  end
  return act()
end

local function Tell(visit)
  local me, open = Player(), {}
  for _, activity in ipairs(ActivityManager.Instance:GetAllActivities()) do
    if ActivityManager.Instance:IsActivityOpen(activity.ActivityId) then table.insert(open, activity.ActivityId) end
  end
  print(("visit %2d  %s  level %2d  gold %5d  lives %d  %s  [%s]"):format(visit, TimeUtility.TimeStampToStr_Date(TimeUtility.GetTimeStamp()),
    me.Info.Level, me.Gold, me.LifeCount, table.concat(open, " "), table.concat(windows, ", ")))
end

local function ComeBackLater()
  event.AdvanceClock(math.random(words.days) * event.Day + math.random(-8, 8) * 3600)
  player.StayAway()
  isGreeted, windows = true, {}
  run.Until("the game to begin anew", function() return Scenes.Active() ~= "ConstructGame" end)
  player.PlayUntilRest()
end

-- Buys gold or tools, and checks that they are delivered. Only runs in which the game is killed do this, because a kill
-- between payment and delivery must not lose the purchase.
local function Buy()
  local packs, isOver = { "coins_small", "bundle_tools", "bundle_little" }, false
  PurchaseFunctions.Instance:OnBuyProductByID(nil, packs[math.random(#packs)], function() isOver = true end)
  run.Until("the goods", function() return isOver or UIManager.Instance:Top() end)
  player.PlayUntil(function() return isOver and player.IsAtRest() end)
  books.CheckPayments()
end

local diesLoading = words.kill and math.random(5) == 1
if diesLoading then books.KillAtRandomSave(words.kill) end
run.WaitForScene("LoginScene")
player.PlayUntilRest() -- also delivers purchases that an earlier start could not deliver
isGreeted = false -- from now on, panels for purchases are opened by the player
books.CheckPayments()
if words.kill and not diesLoading then books.KillAtRandomSave(words.kill) end
if words.kill and math.random(2) == 1 then Buy() end
-- Sometimes begins with a break of some days. A game that is killed often would otherwise never reach a break.
if words.kill and math.random(3) == 1 then ComeBackLater() end
for visit = books.Count("visit") + 1, words.visits do
  isGreeted, tries, turns = false, 0, 0
  local wanted = math.random(2)
  player.PlayUntil(function() return player.IsAtRest() and (tries >= wanted or turns > 12) end)
  assert(tries > 0, "nothing to play: " .. player.DescribeSituation())
  player.PlayUntilRest()
  books.CheckPayments()
  books.Note("visit " .. visit)
  Tell(visit)
  ComeBackLater()
end
if not words.kill then ledger.Show() end
print("the year is over")
