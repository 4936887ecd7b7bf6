-- Fast taps must not buy anything that has only just appeared. But a button that the player has already seen must react
-- immediately.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local story = require("tests.runs.lib.story")
run.WaitForHome()
local player = Player()
local Price = 10000
player:SetGold(Price)

local function IsOpen(name) return UIManager.Instance:Find(name) ~= nil end

-- Without lives, "Play" opens an offer to buy lives. If the player taps again at once, this tap must not buy them.
player:SetLife(0)
for _, pause in ipairs({ 0.3, 0.35, 0.5 }) do
  run.WaitUntilReady()
  run.Tap(run.PointOf(run.SceneUi().ui.Button_Play))
  run.Seconds(pause)
  run.Tap(run.PointOf(UIManager.Instance:Top().ui.Button_Buy))
  assert(player.Gold == Price and IsOpen("LifeBuy"), "a second tap has bought lives")
  run.Press("Close")
  run.WaitUntilClosed("LifeBuy")
end
run.Press("Play")
run.WaitForPanel("LifeBuy")
run.Press("Buy")
run.WaitUntilClosed("LifeBuy")
assert(player.Gold < Price, "a tap on a visible offer had no effect")

-- A tap on a product that has only just appeared must not start a purchase with real money.
local asked = 0
run.Before("Tessel.Vesmer.PayHelper.Pay", function() asked = asked + 1 end)
run.Press("Coins")
run.Seconds(0.35)
local cart = UIManager.Instance:Top()
for finger, button in ipairs(cart.object:FindAllInTree(Button)) do
  local spot = button ~= cart.ui.Button_Close and run.PointOf(button)
  for _, kind in ipairs(spot and { "Press", "Release" } or {}) do
    Pointers.Feed({ kind = RawPointer.Kind[kind], position = spot, finger = finger })
  end
end
run.Frames(2)
assert(asked == 0, "the second tap started another payment")
run.Press("Close")
run.WaitUntilClosed("PanelShop")

-- If the player taps the board before it takes moves, the opening is sped up. Afterwards the level runs at
-- normal speed.
local middle = Vector2(Display.Width() / 2, Display.Height() / 2)
player:AddItem(PuzzleBoostManager.BoostIds[1], 1)
run.WaitUntilReady()
run.Tap(run.PointOf(run.SceneUi().ui.Button_Play))
run.Seconds(0.15)
local before = UIManager.Instance:Find("StartLevel")
run.Tap(run.PointOf(before.ui.Button_Booster1))
assert(before.chosen[1], "a fast tap on a booster had no effect")
level.Start()
run.Tap(middle)
assert(Clock.TimeScale() > 1, "tapping does not speed up the opening")
level.WaitForMove()
assert(Clock.TimeScale() == 1, "the level runs too fast")

-- The player keeps tapping the board while the offer of more moves opens. These taps must neither give up the level nor
-- buy moves.
level.Move()
level.WaitForMove()
player:SetGold(Price)
PuzzleGameMain.Instance:SetMoveStep(0)
local offer = run.Until("the offer", function() return UIManager.Instance:Find("PanelMoreMoves") end)
run.WaitUntilReady()
run.Back()
for _, name in ipairs({ "Decline", "Buy" }) do run.Tap(run.PointOf(offer.ui["Button_" .. name])) end
assert(player.Gold == Price and not offer.closing, "a tap on the board has decided the level")
local spot = run.PointOf(offer.ui.Button_Buy)
run.Press("Buy")
run.Until("the moves", function() return PuzzleGameMain.Instance.Level.LeftStep > 0 end)
level.WaitForMove()
run.Seconds(1) -- until all bought moves have arrived
local gold = player.Gold
for tap = 1, 12 do -- the player keeps tapping the same cell
  if tap == 3 then PuzzleGameMain.Instance:SetMoveStep(0) end
  run.Tap(spot)
  run.Seconds(0.25)
end
assert(player.Gold == gold, "taps on the board have bought moves")
run.Seconds(0.5) -- gives the player time to notice the offer
run.Press("Buy")
run.Until("the moves", function() return PuzzleGameMain.Instance.Level.LeftStep > 0 end)
level.WaitForMove()

-- A tap closes the message "LevelComplete", but must not skip the bonus that is played after it for the remaining
-- moves.
PuzzleGameMain.Instance.Level:EndGame(true)
local cheer = run.Until("the cheer", function() return UIManager.Instance:Find("LevelComplete") end)
run.Seconds(0.7)
run.Tap(middle)
assert(cheer.closing, "a tap does not close the praise")
run.Until("the bonus", function() return IsOpen("PanelSkipLastBonus") end)
run.Seconds(0.3)
run.Tap(middle)
assert(IsOpen("PanelSkipLastBonus"), "a tap skipped the last bonus before it was visible")
run.Press("Skip")
run.WaitForPanel("SuccessPanel")
run.Press("Continue")
run.WaitForScene("ConstructGame")

-- The quest list can be closed while its animations are running. The progress that they show must then count as shown.
local quests = QuestManager.Instance
story.SkipQuest("lobby_d1_sheets")
player:AddStar(1)
run.Seconds(1)
run.Press("Quests")
local list = run.Until("the list", function() return UIManager.Instance:Find("PanelNewQuest") end)
run.WaitUntilReady()
assert(not list.isTidy, "the list was closed at once")
run.Press("Close")
assert(list.closing and quests.DayProgressRender == quests.DayProgressLogic)
run.WaitUntilClosed("PanelNewQuest")
run.Press("Quests")
run.Press("lobby_d1_cobwebs")
run.Until("the quest", function() return story.IsPlaying("lobby_d1_cobwebs") end)

-- While no character is speaking, a tap speeds up the scene. When a character speaks again, the speed must be
-- normal.
local home = UIManager.Instance:Find("PanelConstruct")
run.Until("a pause", function()
  if home.bubbles[1] then home.bubbles[1]:EndPageEarly() end
  return Panel.IsSeenLongEnough(home.silence)
end)
run.Tap(middle)
assert(Clock.TimeScale() > 1, "tapping does not speed up the scene")
run.Until("the next words", function() return home.bubbles[1] end)
run.Frames(2)
assert(Clock.TimeScale() == 1, "the scene runs too fast to read")
