-- Interrupts the story's scenes at many moments, by clearing them or by leaving the home scene. Afterwards no scene may
-- still block the input, the camera or a character.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
run.InstallPacks()
run.WaitForHome()
local home, quests, persons = ConstructManager.Instance, QuestManager.Instance, Tessel.Construct.PersonManager.Instance

local function ExpectControlReleasedBy(scene)
  run.Until("the panels of " .. scene .. " to go", function() return not UIManager.Instance:Top() end, 5)
  run.WaitUntilReady()
  assert(not home.IsScreenplayBlock and not home.IsComicProcessing and not RepairManager.Instance.IsRepairing, scene .. " holds the input")
  assert(home:IsCameraAvailable() and #home.CameraCtrl.targets == 0, scene .. " holds the camera")
  for _, person in ipairs(persons.AllPerson) do
    local controller = person.CurrentActorController
    assert(not controller or controller.PrefabName ~= scene, scene .. " holds " .. person:Object():Name())
  end
end

-- Plays a scene for some seconds. Turns the pages of comics, so that later moments are reached, too.
local function PlaySceneFor(name, seconds)
  ScreenplayManager.Instance:StartScreenplay(name)
  local last = Clock.Time() + seconds
  repeat
    local comic = UIManager.Instance:Find("PanelNewComic")
    if comic then comic:OnNext() end
    run.Frames()
  until Clock.Time() >= last
end

local function VisitLevelScene()
  UIEzSceneSwitcher.Instance:LoadScene("PuzzleGame")
  run.WaitForScene("PuzzleGame")
  UIEzSceneSwitcher.Instance:LoadScene("", function() GameMain.Instance:LeaveScene() end)
  run.WaitForHome()
  ScreenplayManager.Instance:ClearScreenplay() -- ends the scene that plays when the player enters the home
end

local count = 0
local function InterruptScene(name)
  count = count + 1
  for _, seconds in ipairs({ 0, 0.5 + count % 3, 4 + count % 5, 9 + count % 7 }) do
    Clock.SetTimeScale(6)
    PlaySceneFor(name, seconds)
    ScreenplayManager.Instance:ClearScreenplay()
    ExpectControlReleasedBy(name)
  end
  if count % 18 ~= 1 then return end
  PlaySceneFor(name, 2 + count % 11)
  VisitLevelScene()
  ExpectControlReleasedBy(name)
end

InterruptScene("lobby_d1_0_openning")
while quests:HasQuest() do
  local id = story.FindStartableQuest()
  if id then
    InterruptScene(id)
    story.SkipQuest(id)
  else
    Story.GrantPrizeAndStartNextDay()
  end
end

-- After all interruptions, and after a reload, characters must still start scenes by themselves.
local function IsPlotRunning()
  local controller = ScreenplayManager.Instance.ActorControllerList[1]
  return controller and controller.PrefabName:find("^sceneAuto")
end
AutoPlotAIManager.Instance:DoStart()
run.Until("a plot", IsPlotRunning)
local reloaded = false
home:Reload(function() reloaded = true end)
run.Until("the reload", function() return reloaded end)
assert(not IsPlotRunning())
run.Until("a plot after the reload", IsPlotRunning)
