-- A hasty thumb pays for nothing that has just slid in under it, and nobody has to wait for what he has seen.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local story = require("tests.runs.lib.story")
run.Home()
local player = Player()
local Price = 10000
player:SetGold(Price)

local function IsOpen(name) return UIManager.Instance:Find(name) ~= nil end

-- Without lives, the way into a level leads to an offer.
player:SetLife(0)
for _, pause in ipairs({ 0.3, 0.35, 0.5 }) do
  run.Calm()
  run.Tap(run.PointOf(run.Node().ui.Button_Play))
  run.Seconds(pause)
  run.Tap(run.PointOf(UIManager.Instance:Top().ui.Button_Buy))
  assert(player.Gold == Price and IsOpen("LifeBuy"), "a second tap has bought lives")
  run.Press("Close")
  run.Gone("LifeBuy")
end
run.Press("Play")
run.Panel("LifeBuy")
run.Press("Buy")
run.Gone("LifeBuy")
assert(player.Gold < Price, "who has seen the offer cannot buy it")

-- Nor is anything bought for money that has not been seen.
local asked = 0
run.Before("Tessel.Vesmer.PayHelper.Pay", function() asked = asked + 1 end)
run.Press("Coins")
run.Seconds(0.35)
local cart = UIManager.Instance:Top()
for finger, button in ipairs(cart.object:AllBelow(Button)) do
  local spot = button ~= cart.ui.Button_Close and run.PointOf(button)
  for _, kind in ipairs(spot and { "Press", "Release" } or {}) do
    Pointers.Feed({ kind = RawPointer.Kind[kind], position = spot, finger = finger })
  end
end
run.Frames(2)
assert(asked == 0, "the store asks for what has just come")
run.Press("Close")
run.Gone("PanelShop")

-- Who taps the board before it takes moves need not wait for all of its opening, and plays at the usual pace.
local middle = Vector2(Display.Width() / 2, Display.Height() / 2)
player:AddItem(PuzzleBoostManager.BoostIds[1], 1)
run.Calm()
run.Tap(run.PointOf(run.Node().ui.Button_Play))
run.Seconds(0.15)
local before = UIManager.Instance:Find("StartLevel")
run.Tap(run.PointOf(before.ui.Button_Booster1))
assert(before.chosen[1], "who knows where his boosters are gets none")
level.Start()
run.Tap(middle)
assert(Clock.TimeScale() > 1, "the opening does not hear him")
level.Settle()
assert(Clock.TimeScale() == 1, "the level runs too fast")

-- Who still taps the board gives up no level.
level.Move()
level.Settle()
player:SetGold(Price)
PuzzleGameMain.Instance:SetMoveStep(0)
local offer = run.Until("the offer", function() return UIManager.Instance:Find("PanelMoreMoves") end)
run.Calm()
run.Back()
for _, name in ipairs({ "Decline", "Buy" }) do run.Tap(run.PointOf(offer.ui["Button_" .. name])) end
assert(player.Gold == Price and not offer.closing, "a tap on the board has decided the level")
local spot = run.PointOf(offer.ui.Button_Buy)
run.Press("Buy")
run.Until("the moves", function() return PuzzleGameMain.Instance.Level.LeftStep > 0 end)
level.Settle()
run.Seconds(1) -- all of them have come
local gold = player.Gold
for tap = 1, 12 do -- he taps on at one cell
  if tap == 3 then PuzzleGameMain.Instance:SetMoveStep(0) end
  run.Tap(spot)
  run.Seconds(0.25)
end
assert(player.Gold == gold, "taps on the board have bought moves")
run.Seconds(0.5) -- he looks up
run.Press("Buy")
run.Until("the moves", function() return PuzzleGameMain.Instance.Level.LeftStep > 0 end)
level.Settle()

-- A tap ends the cheer, but not the bonus behind it.
PuzzleGameMain.Instance.Level:EndGame(true)
local cheer = run.Until("the cheer", function() return UIManager.Instance:Find("LevelComplete") end)
run.Seconds(0.7)
run.Tap(middle)
assert(cheer.closing, "the cheer is deaf")
run.Until("the bonus", function() return IsOpen("PanelSkipLastBonus") end)
run.Seconds(0.3)
run.Tap(middle)
assert(IsOpen("PanelSkipLastBonus"), "the bonus was skipped unseen")
run.Press("Skip")
run.Panel("SuccessPanel")
run.Press("Continue")
run.Scene("ConstructGame")

-- The list of quests takes a tap while it still tidies itself, and has shown everything by then.
local quests = QuestManager.Instance
story.Skip("lobby_d1_sheets")
player:AddStar(1)
run.Seconds(1)
run.Press("Quests")
local list = run.Until("the list", function() return UIManager.Instance:Find("PanelNewQuest") end)
run.Calm()
assert(not list.isTidy, "it is tidy at once")
run.Press("Close")
assert(list.closing and quests.DayProgressRender == quests.DayProgressLogic)
run.Gone("PanelNewQuest")
run.Press("Quests")
run.Press("lobby_d1_cobwebs")
run.Until("the quest", function() return story.IsPlaying("lobby_d1_cobwebs") end)

-- While nobody speaks a tap lets the scene run, and nobody speaks so fast.
local home = UIManager.Instance:Find("PanelConstruct")
run.Until("a pause", function()
  if home.bubbles[1] then home.bubbles[1]:Hurry() end
  return Panel.IsSeen(home.silence)
end)
run.Tap(middle)
assert(Clock.TimeScale() > 1, "the scene does not hear him")
run.Until("the next words", function() return home.bubbles[1] end)
run.Frames(2)
assert(Clock.TimeScale() == 1, "he cannot read so fast")
