-- Plays screenplays of random actions, interrupts some of them, and touches the screen meanwhile. Each must end, and
-- the player must have control afterwards.
--   ./play --no-draw --run tests/runs/checks/RandomScenes.lua -- [SCENES] [SEED]
local run, stage = require("tests.runs.lib.run"), require("tests.runs.lib.stage")
local words = require("tests.runs.lib.words").ReadArguments("SCENES=60 SEED=1")
local count, seed = words.SCENES, words.SEED
math.randomseed(seed)
Random.Seed(seed)
run.StopAtFirstError()
AllowErrors("[GameAssetManager] There is no") -- random actions may ask for assets that don't exist
AllowErrors("Can NOT")
AllowErrors("Show FX Fail")
for _, clip in ipairs({ "talk", "wave", "nod", "sit", "pick_up", "sweep", "carry", "hold", "tixiangzizoulu", "zhuan", "jingtou", "no such clip" }) do AllowErrors(clip) end
local home, persons = stage.PrepareLobby()

local function OneOf(list) return list[math.random(#list)] end
local function Maybe() return math.random(2) == 1 end
local function Spot() return "PointNode:Lobby:" .. OneOf({ "centre", "left", "window" }) end
local function Someone() return OneOf({ "Ansel", "Ansel", "Bram", "Dog", "Cat" }) end
local function Clip() return OneOf({ "talk", "wave", "nod", "sit", "sit_drink", "pick_up", "sweep", "zhanli", "zoulu", "no such clip" }) end
local function Thing() return "Lobby:" .. OneOf({ "sofa", "door", "nothing" }) end
local Words = { "Tap_Carry1" }

-- Each function returns an action with random values.
local Kinds = {
  function() return { ActorSetPosition, PersonId = Someone(), TargetPosStrArray = { Spot() }, IsImmediate = Maybe(), IsRun = Maybe() } end,
  function() return { ActorSetPosition, PersonId = Someone(), TargetPosStrArray = { Spot() }, Delay = math.random() } end,
  function() return { ActorSetPositionQueue, PersonId = Someone(), TargetPosStrArray = { Spot(), Spot() } } end,
  function() return { ActorSetPositionToStart, PersonId = Someone() } end,
  function() return { ActorLookAtDegree, PersonId = Someone(), Degree = math.random(360), IsHead = Maybe(), IsImmediate = Maybe() } end,
  function() return { ActorLookAtPerson, PersonId = Someone(), PersonName = Someone(), IsHead = Maybe(), IsContinous = Maybe() } end,
  function() return { ActorLookAtFacility, PersonId = Someone(), FacilityGUID = Thing(), IsUseAnimation = true } end,
  function() return { ActorLookAtCamera, PersonId = Someone(), Duration = math.random() } end,
  function() return { ActorStopMove, PersonId = Someone() } end,
  function() return { ActorStopLook, PersonId = Someone() } end,
  function() return { ActorPlayAnimation, PersonId = Someone(), AnimNameArray = { Clip() }, IsReverse = Maybe() } end,
  function() return { ActorPlayAnimationQueue, PersonId = Someone(), AnimNameArray = { Clip(), Clip(), Clip() } } end,
  function() return { ActorPlayAnimationDuel, PersonId = "Ansel", PersonId2 = "Bram", AnimationName1 = Clip(), AnimationName2 = Clip(), TargetPosStr = Spot() } end,
  function() return { ActorPassLinkObject, PersonId = "Bram", PersonId2 = "Ansel", AnimationName1 = "hand_over", AnimationName2 = "receive", TargetPosStr = Spot() } end,
  function() return { ActorShowLinkObject, PersonId = Someone(), LinkId = OneOf({ "box", "tea", "" }), IsHideWhenScreenplayOver = true } end,
  function() return { ActorShowText, PersonId = Someone(), TextArray = Words, AutoCloseTime = 1 } end,
  function() return { ActorShowText, PersonId = Someone(), TextArray = Words, HideEventTrigger = "never", IsFastFinish = true } end,
  function() return { ActorHideText, PersonId = Someone(), DelayMax = 1 } end,
  function() return { ActorShowComic, ComicId = "lobby_d1_0_openning_comic1" } end,
  function() return { ActorSetScale, PersonId = Someone(), Delay = math.random() } end,
  function() return { ActorScreenPlayInit, NeedHideUnrefPeople = true } end,
  function() return { CameraFocus, IsFocus = Maybe(), PersonID = Someone() } end,
  function() return { CameraSetData, Data = ("%d,-5,5"):format(math.random(-40, -30)), IsFastFinish = false } end,
  function() return { CameraMove, MoveTarget = Spot(), IsFastFinish = false } end,
  function() return { CameraShake, ShakeTime = 0.5, IsFastFinish = false } end,
  function() return { EffectFx, FxName = OneOf({ "FX_dust_puff", "FX_magic_trail", "none" }), PersonId = Someone(), IsFollowPerson = Maybe() } end,
  function() return { EffectLater, IsShow = Maybe(), TextContent = Words[1] } end,
  function() return { EffectFade, IsShow = Maybe(), Duration = 0.5 } end,
  function() return { FacilityVisible, FacilityGUID = Thing(), IsVisible = Maybe() } end,
  function() return { FacilityConstructFx, FacilityGUID = Thing(), FxName = "duang_common_select" } end,
  function() return { RepairConstructFx, FxName = "lobby_sofa" } end,
  function() return { RegionColor, RegionGUID = "Lobby", TargetColorMulti = math.random() } end,
  function() return { BlockUserOperation, IsBlock = Maybe() } end,
  function() return { ActionLockUIAppearance, isLockUIAppearance = Maybe() } end,
}

local function ComposeRandomScene()
  local beats = {}
  for beat = 1, math.random(4) do
    beats[beat] = {}
    for at = 1, math.random(3) do beats[beat][at] = OneOf(Kinds)() end
  end
  return beats
end

local function DescribeSceneSteps(beats)
  local lines = {}
  for _, beat in ipairs(beats) do
    for _, step in ipairs(beat) do
      local words = {}
      for field, value in pairs(step) do
        table.insert(words, field == 1 and tostring(value) or ("%s=%s"):format(field, type(value) == "table" and table.concat(value, "+") or tostring(value)))
      end
      table.sort(words)
      table.insert(lines, table.concat(words, " "))
    end
    table.insert(lines, "--")
  end
  return table.concat(lines, "\n")
end

-- Sometimes presses, moves or releases a finger.
local middle, isDown = Vector2(Display.Width() / 2, Display.Height() / 2), false
local function TouchAtRandom()
  if math.random(12) > 1 then return end
  local point = middle + Vector2(math.random(-150, 150), math.random(-150, 150))
  run.Finger(not isDown and "Press" or Maybe() and "Move" or "Release", point)
  isDown = TouchCamera.TouchCount() > 0
end

-- Waits until the screenplay ends. Returns false if it takes longer than `seconds`.
local function Watch(machine, seconds)
  local last = Clock.Time() + seconds
  while machine:CurrentState() ~= "done" do
    if Clock.Time() > last then return false end
    TouchAtRandom()
    local comic = UIManager.Instance:Find("PanelNewComic")
    if comic then comic:OnNext() end
    run.Frames()
  end
  return true
end

local function InControl()
  if UIManager.Instance:Top() or not UIManager.CanClickStatic() then return false, "a panel is open" end
  if home.IsScreenplayBlock or home.IsComicProcessing then return false, "the input is blocked" end
  if not home:IsCameraAvailable() or #home.CameraCtrl.targets > 0 then return false, "the camera is held" end
  if home.ImageEffectFade:Tint().a > 0 then return false, "the screen is covered" end
  if UIManager.GetUIAppearanceStatic() then return false, "the bars are dead" end
  if #UIManager.Instance:Find("PanelConstruct").bubbles > 0 then return false, "a bubble stands" end
  for _, person in ipairs(persons.AllPerson) do
    if person.CurrentActorController then return false, person:Object():Name() .. " is held" end
    if person.Alpha < 0.99 then return false, person:Object():Name() .. " cannot be seen" end
  end
  return true
end

Clock.SetTimeScale(4)
for scene = 1, count do
  local beats = ComposeRandomScene()
  local function Fail(why) error(("seed %d, scene %d: %s\n%s"):format(seed, scene, why, DescribeSceneSteps(beats)), 0) end
  for _, name in ipairs({ "Ansel", "Bram", "Dog", "Cat" }) do persons:AddPerson(name) end
  local controller, machine = stage.Compose(beats)
  run.Frames(2)
  local isCut = Maybe()
  if not Watch(machine, isCut and math.random() * 6 or 60) and not isCut then Fail("it never ends") end
  stage.End(controller, isCut)
  local last = Clock.Time() + 8
  while not InControl() do
    if Clock.Time() > last then Fail(select(2, InControl())) end
    run.Frames()
  end
end
print(("%d scenes have ended"):format(count))
