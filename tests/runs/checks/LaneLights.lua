-- The lanterns of the event Act_MainThread. They only hang in the lane during the event, the ones that were won are
-- lit, and a tap on them opens the event's panel.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")
run.WithTutorial, run.WithLetters, run.WithOffers = false, false, false
run.WaitForHome()

local home = ConstructManager.Instance
local function Lantern(number) return RegionManager.Instance:FindFacilityByGUID("Lobby:lantern" .. number) end
local function AreShown() return Lantern(1) and Lantern(1).IsVisible end

-- Returns how many lanterns are lit.
local function CountLitLanterns()
  local count = 0
  for number = 1, 5 do
    if AreShown() and not Lantern(number):IsTrash() then count = count + 1 end
  end
  return count
end
-- Tells the event that levels were won: as many as lantern `number` needs, minus `missing`.
local function ReportWinsForLantern(number, missing)
  local needed = ActivityManager.Instance:GetActivity("Act_MainThread"):GetGoalQuantity(number - 1)
  MarlowFramework.MarlowEventManager.instance:Raise(AttribEvent.CreateEvent(AttribType.Level, 0, needed - (missing or 0)))
end
local function Win(number)
  ReportWinsForLantern(number)
  ActivityManager.Instance:SendReward("Act_MainThread", number, true)
end

-- Returns the ID of the bonus that the player gets for lantern `number`.
local function BonusOf(number)
  local stage = ActivityManager.Instance:GetActivity("Act_MainThread"):StageAt(number - 1)
  return tonumber(ActivityUtil.GetConfigData(stage).RewardPackageId)
end

-- The last lantern has the most prizes. All of them must fit on the panel after the win.
local function WinForLastLantern()
  ReportWinsForLantern(5, 1)
  level.Enter()
  local panel = level.Win()
  run.Press("Continue")
  run.Until("the gift", function() return panel.showsPrizes end)
  run.Seconds(0.5)
  run.Shot("Gift")
  run.Expect(#panel.prizes, #ConfManager.Instance:LoadBonusItemInfoSheet():GetBonusItemInfoDataList(BonusOf(5)), "prizes on the panel")
  assert(run.QuantityInBonus(BonusOf(5)) > run.QuantityInBonus(BonusOf(4)), "the last lantern does not bring more gold than the one before")
  local frame = panel.object:Child("Frame"):Get(Rectangle)
  for _, prize in ipairs(panel.prizes) do
    local card = prize.card:Get(Rectangle)
    for side = 0, 1 do
      local edge = run.PointOf(card, side).x
      assert(edge > run.PointOf(frame, 0.05).x and edge < run.PointOf(frame, 0.95).x, "a prize covers the frame")
    end
  end
  run.WaitForScene("ConstructGame")
  event.CloseGreetings()
end

-- Taps the centre of the first lantern.
local function Tap()
  local corners, middle = Lantern(1):Object():Get(PolygonCollider):Path(0), Vector2()
  for _, corner in ipairs(corners) do middle = middle + corner * (1 / #corners) end
  local place = Lantern(1):GetTransform():PointToWorld(Vector3(middle.x, middle.y, 0))
  home.CameraCtrl:CameraMoveTo(place, true)
  run.Frames(3)
  local point = home:WorldToScreen(place)
  run.Tap(Vector2(point.x, point.y))
end

assert(not AreShown())
event.JoinNextRun("Act_MainThread", nil, true)
event.ReenterHome()
assert(AreShown() and CountLitLanterns() == 0)
event.CloseGreetings()
Win(1)
run.Until("the first to shine", function() return CountLitLanterns() == 1 end)
home:GetSplitPackController():RebuildHome() -- builds the home again, as when a content pack arrives
run.Seconds(1)
run.Expect(CountLitLanterns(), 1, "lit lanterns")
event.CloseGreetings()
Tap()
run.WaitForPanel("PanelMainLineActivity")
run.Shot("Tapped")
run.Press("Close")

-- After the last lantern is won and the game restarts, all five must be lit as soon as the curtain between the scenes
-- opens.
for number = 2, 4 do Win(number) end
WinForLastLantern()
player.StayAway()
UIManager.Instance.OnSecond = function() end -- stops the updates of live events, so that this one doesn't end during the restart
run.Until("the restart", function() return Scenes.Active() ~= "ConstructGame" end)
run.WaitForHome()
assert(CountLitLanterns() == 5, "the lights were missing when the curtain opened")
UIManager.Instance.OnSecond = nil
home:GetSplitPackController():RebuildHome()
run.Until("them to shine again", function() return CountLitLanterns() == 5 end)
event.AdvanceClock(3 * event.Day)
run.Until("them to go out", function() return CountLitLanterns() == 0 end)
event.CloseGreetings()
Tap()
run.Seconds(1)
assert(not UIManager.Instance:Top())
event.ReenterHome()
assert(not AreShown())

-- When the lanterns are put up again for the event's next run, they must not be lit at first.
ScreenplayManager.Instance:StartScreenplay("lobby_lanterns_again")
run.Until("the next ones", AreShown)
run.Expect(CountLitLanterns(), 0, "lit lanterns")
