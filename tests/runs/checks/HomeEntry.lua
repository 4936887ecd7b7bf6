-- What greets the player in the home, whether it holds the pop-ups back, and where Ansel stands.
local run = require("tests.runs.lib.run")
run.Home()
local home = ConstructManager.Instance

local heard, endScene, case = {}, nil, {}
Override("ScreenplayManager.StartScreenplay", function(_, name, onEnd)
  table.insert(heard, (name:gsub("%d+$", "")))
  endScene = onEnd
end)
Override("Tessel.Vesmer.PayHelper.CheckUnfinishPurchase", function() -- the first pop-up of all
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
Override("PuzzleResultToConstruct.EndReactions", function() case.isOldNews = true end)
-- A live event's scene about the level, which counts for none.
run.Before("ActivityManager.OnPreConstructEnter", function()
  if case.blocks == "early" then home:PanelConstructSetScreenplayBlock(true) end
end)
Override("RateManager.OnLevelTriggerEvent", function(rates) rates._curPlayRateScreenplayName = case.rates and "rates" or "" end)

local function Enter()
  UIEzSceneSwitcher.Instance:LoadScene("")
  run.Until("the exit", function() return not home._isInConstruct end)
  home.PuzzleResult.IsSuccess = case.won == true -- as a level would tell it
  heard, endScene = {}, nil
  run.Until("the entry", function()
    assert(UIManager.GetUIAppearanceStatic() or next(UIManager.Instance.locks) == nil, "the bars show, and take no press")
    return home._isInConstruct
  end)
  table.insert(heard, "|")
  if case.blocks == "late" then home:PanelConstructSetScreenplayBlock(true) end -- he has begun a quest at once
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
  run.Calm()
  run.Seconds(1)
  return table.concat(heard, " ")
end

-- The entry ends at the bar, and the scene after it.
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
  local story = Enter()
  assert(story == case[1], ("case %d: %s"):format(at, story))
  home:RemoveStartScreenplay("listed")
end

-- He comes back to an open room near where he was, and from far away to the room that was opened last.
local function StandsIn(region)
  for _, point in ipairs(Tessel.Construct.PathManager.Instance:FindStartPosition(region)) do
    local at = home.MainActorPerson:Place():Position()
    if math.abs(at.x - point.x) + math.abs(at.y - point.y) < 0.01 then return true end
  end
end
RegionManager.Instance:UnlockRegion("Garden")
for region, left in run.InOrder({ Lobby = Vector3(-36, -2, 0), Garden = Vector3(50, 50, 0) }) do
  home.MainActorPerson:SetPosition(left)
  Enter()
  assert(StandsIn(region), "he is not in the " .. region)
end

-- What lights up and sparkles comes from pools that go with each home.
assert(FxManager.Instance:ShowFx("FX_sparkle", home.MainActorPerson:Place():Position()), "the new home has no effects")

-- A slow phone's curtain opens before the entry ends. The counters, which show what a level has brought, stay all the same.
function ClassMubuController.IsOpen() return true end
run.Before("ActivityManager.OnPreConstructEnter", function()
  assert(not case.won or UIManager.Instance.bars.bars[1].goal == 0, "the counters go while they count")
end)
case, Levels.brought = { won = true }, { stars = 0, gold = 50 }
Enter()

-- A camera that fails while it is waited for does not lock him out.
AllowErrors("the camera fails")
local failed = false
Override("CameraControl.IsCameraStable", function()
  failed = true
  error({ "the camera fails" })
end)
case = {}
Enter()
assert(failed, "nobody has waited for the camera")
