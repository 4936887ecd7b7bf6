-- Entering the home scene: which scenes and panels open automatically, in which order, and where the main character
-- Ansel appears.
local run = require("tests.runs.lib.run")
run.WaitForHome()
local home = ConstructManager.Instance

local heard, endScene, case = {}, nil, {}
Override("ScreenplayManager.StartScreenplay", function(_, name, onEnd)
  table.insert(heard, (name:gsub("%d+$", "")))
  endScene = onEnd
end)
-- CheckUnfinishPurchase() is the first function that the game calls when it begins to open panels by itself. So this
-- override records in `heard` when that happens.
Override("Tessel.Vesmer.PayHelper.CheckUnfinishPurchase", function()
  table.insert(heard, "pop-ups")
  return true
end)
Override("TutorialManager.IsTutorialRunning", function() return case.tutorial == true end)
Override("GameLevelManager.CurrentLevel", function() return case.level or 5 end)
Override("PuzzleResultToConstruct.CheckCondition", function()
  local speaks = case.won == true and not case.isOldNews
  if speaks then home:SetStartScreenplay("reaction") end
  return speaks
end)
Override("PuzzleResultToConstruct.SuppressReactions", function() case.isOldNews = true end)
-- Simulates a live event that plays a screenplay about the won level, which blocks the home scene.
run.Before("ActivityManager.OnPreConstructEnter", function()
  if case.blocks == "early" then home:PanelConstructSetScreenplayBlock(true) end
end)
Override("RateManager.OnLevelTriggerEvent", function(rates) rates._curPlayRateScreenplayName = case.rates and "rates" or "" end)

local function Enter()
  UIEzSceneSwitcher.Instance:LoadScene("")
  run.Until("the exit", function() return not home._isInConstruct end)
  home.PuzzleResult.IsSuccess = case.won == true -- as after a level
  heard, endScene = {}, nil
  run.Until("the entry", function()
    assert(UIManager.GetUIAppearanceStatic() or next(UIManager.Instance.locks) == nil, "the buttons are visible, but cannot be pressed")
    return home._isInConstruct
  end)
  table.insert(heard, "|")
  -- Simulates a quest that starts right after the player has entered the home scene. Its screenplay blocks the scene.
  if case.blocks == "late" then home:PanelConstructSetScreenplayBlock(true) end
  if case.plays then
    run.Seconds(2)
    table.insert(heard, "scene")
  end
  if endScene then endScene(false, "") end
  if case.blocks then
    run.Seconds(0.5)
    table.insert(heard, "scene")
    home:PanelConstructSetScreenplayBlock(false)
  end
  run.WaitUntilReady()
  run.Seconds(1)
  return table.concat(heard, " ")
end

-- Each row is a test case: the expected order of events, and the conditions. The events before "|" must happen while
-- the home scene is being entered, the others after that.
for at, one in ipairs({
  { "| pop-ups" },
  { "|", tutorial = true },
  { "JumpOutFirstTutorialScreenPlay | pop-ups", level = 1, listed = "listed", won = true },
  { "JumpOutFirstTutorialScreenPlay | scene pop-ups", level = 1, plays = true },
  { "set | pop-ups", level = 1, set = "set", listed = "listed", won = true },
  { "listed | pop-ups", listed = "listed", won = true },
  { "| pop-ups reaction", won = true },
  { "| pop-ups", won = true, rates = true, listed = "listed" },
  { "| pop-ups", rates = true },
  { "| scene pop-ups", blocks = "early" },
  { "| scene pop-ups", blocks = "late", won = true },
}) do
  case = one
  if case.set then home:SetStartScreenplay(case.set) end
  if case.listed then home:AddStartScreenplay(case.listed) end
  run.Expect(Enter(), case[1], "case " .. at)
  home:RemoveStartScreenplay("listed")
end

-- If the main character was near an open room, it returns there. If it was far away, it appears in the room that was
-- unlocked last.
local function StandsIn(region)
  for _, point in ipairs(Tessel.Construct.PathManager.Instance:FindStartPosition(region)) do
    local at = home.MainActorPerson:GetTransform():Position()
    if math.abs(at.x - point.x) + math.abs(at.y - point.y) < 0.01 then return true end
  end
end
RegionManager.Instance:UnlockRegion("Garden")
for region, left in run.SortedPairs({ Lobby = Vector3(-36, -2, 0), Garden = Vector3(50, 50, 0) }) do
  home.MainActorPerson:SetPosition(left)
  Enter()
  assert(StandsIn(region), "the main character is not in the " .. region)
end

-- Each new home scene must create its pools of effects again. Otherwise no effects could be shown.
assert(FxManager.Instance:ShowFx("FX_sparkle", home.MainActorPerson:GetTransform():Position()), "the new home has no effects")

-- On a slow phone, the curtain between the scenes opens before the home scene is complete. The counters for stars and
-- gold must stay visible while they count the rewards of the level.
function ClassMubuController.IsOpen() return true end
run.Before("ActivityManager.OnPreConstructEnter", function()
  assert(not case.won or UIManager.Instance.bars.bars[1].goal == 0, "the counters disappeared while they were counting")
end)
case, Levels.brought = { won = true }, { stars = 0, gold = 50 }
Enter()

-- If the camera fails while the home scene is being entered, the scene must still react to taps afterwards.
AllowErrors("the camera fails")
local failed = false
Override("CameraControl.IsCameraStable", function()
  failed = true
  error({ "the camera fails" })
end)
case = {}
Enter()
assert(failed, "the scene did not report the camera's error")
