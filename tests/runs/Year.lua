-- A year of a player who never pays and looks in every few days, by the moved clock of a server. Each time he plays a level
-- or two of whatever is open. There is always something to do. It tells which windows have greeted him, and in the end
-- what he has earned and spent.
--   ./play --offscreen --no-draw --data build/year --run tests/runs/Year.lua -- [SEED] [visits=N] [days=N between them] [kill=SAVES]
-- kill   asks tests/runs/kills to be killed, at one of the next so many saves or soon after it
-- It goes on from a save that it finds.
local run = require("tests.runs.lib.run")
local books = require("tests.runs.lib.books")
local ledger = require("tests.runs.lib.ledger")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")

local words = require("tests.runs.lib.words").Read("SEED=1 visits=90 days=7 kill=")
math.randomseed(words.SEED, books.Count(""))
Random.Seed(words.SEED + books.Count(""))
run.FailAtOnce()
run.Quiet = true

local WinRate = 0.6 -- as in whole stories
local isGreeted, windows, tries, turns = true, {}, 0, 0

local Asked = { StartLevel = true, LifeBuy = true, PanelRebuy = true, PanelItemReward = true, PanelDecorateBuy = true,
  ["ConstructAct/LunarFestival/CSPDecDoneTip"] = true } -- these follow a press

-- The prize that a window pays lies on it, and counts with it.
local lastWindow
local function CountWindow(window)
  if window == lastWindow or Asked[window.name] then return end
  lastWindow = window
  table.insert(windows, window.name)
end

function player.Sees(kind, name)
  if words.kill then print(("level %d, gold %d: %s %s"):format(Player().Info.Level, Player().Gold, kind, name)) end
  if kind == "home" then turns = turns + 1 end
  if name == "SuccessPanel" then
    tries = tries + 1
    books.Note(("won %d %d"):format(Player().Info.Level, Player().Gold))
  end
  if kind == "panel" and isGreeted and Scenes.Active() == "ConstructGame" then CountWindow(UIManager.Instance.layers.Stack[1]) end
end
run.Before("GameMain.DoWhileLevelFailed", function() tries = tries + 1 end)

-- A level's middle is played elsewhere: here it ends after the first move.
local lastLevel
local act = player.Act
function player.Act()
  local game = Scenes.Active() == "PuzzleGame" and PuzzleGameMain.Instance
  if game and game ~= lastLevel and not UIManager.Instance:Top() and not TutorialManager.IsTutorialRunning() and level.Waits() then
    lastLevel = game
    level.Move()
    if level.Settle() then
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
  event.Wait(math.random(words.days) * event.Day + math.random(-8, 8) * 3600)
  player.StayAway()
  isGreeted, windows = true, {}
  run.Until("the game to begin anew", function() return Scenes.Active() ~= "ConstructGame" end)
  player.Rest()
end

-- Only who is to be killed pays: each step from the money to the goods is a chance.
local function Buy()
  local packs, isOver = { "coins_small", "bundle_tools", "bundle_little" }, false
  PurchaseFunctions.Instance:OnBuyProductByID(nil, packs[math.random(#packs)], function() isOver = true end)
  run.Until("the goods", function() return isOver or UIManager.Instance:Top() end)
  player.PlayUntil(function() return isOver and player.IsAtRest() end)
  books.CheckPayments()
end

local diesLoading = words.kill and math.random(5) == 1
if diesLoading then books.AskForAKill(words.kill) end
run.Scene("LoginScene")
player.Rest() -- goods that are still to come greet him
isGreeted = false -- what he buys now he has asked for
books.CheckPayments()
if words.kill and not diesLoading then books.AskForAKill(words.kill) end
if words.kill and math.random(2) == 1 then Buy() end
if words.kill and math.random(3) == 1 then ComeBackLater() end -- few visits end before the next kill
for visit = books.Count("visit") + 1, words.visits do
  isGreeted, tries, turns = false, 0, 0
  local wanted = math.random(2)
  player.PlayUntil(function() return player.IsAtRest() and (tries >= wanted or turns > 12) end)
  assert(tries > 0, "nothing to play: " .. player.Situation())
  player.Rest()
  books.CheckPayments()
  books.Note("visit " .. visit)
  Tell(visit)
  ComeBackLater()
end
if not words.kill then ledger.Show() end
print("the year is over")
