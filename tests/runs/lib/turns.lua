-- Combines everything that can open by itself in the home scene with everything that the player may be doing then. The
-- player continues, closes the panel or waits.
-- Checks that no panel opens over another one or during a touch, that none is lost, that purchases still exist after a
-- restart, and that the home scene still reacts.
--   local turns = require("tests.runs.lib.turns")
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local level = require("tests.runs.lib.level")
local player = require("tests.runs.lib.player")
local story = require("tests.runs.lib.story")
local tutorial = require("tests.runs.lib.tutorial")

local turns = {}

local Courtyard, Scene = "Act_Construct_LunarFestival_2020", "intrct_shelf"
local Calm = 4 -- seconds without a new panel, after which no more are expected
local random = math.random
local function OneOf(list) return list[random(#list)] end
local function Top() return UIManager.Instance:Top() end
local function Home() return ConstructManager.Instance end
local function IsIn(name) return Top() ~= nil and Top().name == name end

-- ---- What the player does in the home scene. Each function stops in the middle, and returns a function that
-- continues.

local function Thing() return story.Facility(OneOf({ "Lobby:sofa", "Lobby:walls", "Lobby:floor" })) end

local function ChooseStyle()
  if not IsIn("PanelDecorateSelect") then return end
  local shown = {}
  for _, style in ipairs({ "1", "2", "3", "Norm", "Yalda" }) do
    if run.Shows(style) then table.insert(shown, style) end
  end
  run.Press(OneOf(shown))
  run.Press("Confirm")
end

-- Returns a function that opens the panel with this button. That function returns goOn, or an empty function.
local function OpenBy(button, panel, goOn)
  return function()
    run.Press(button)
    run.WaitForPanel(panel)
    return goOn or function() end
  end
end

local Doings = {
  { "nothing", function() return function() end end },
  { "a finger on the floor", function()
    local point = Vector2(Display.Width() / 2, Display.Height() * 0.4)
    run.Finger("Press", point)
    return function() run.Finger("Release", point) end
  end, isHeld = true },
  { "a style", function()
    Thing():OnLongPress()
    run.WaitForPanel("PanelDecorateSelect")
    return ChooseStyle
  end },
  { "the courtyard's purchase", function()
    local group = OneOf(ActivityManager.Instance:GetActivity(Courtyard):GetActivityRepairList()).GroupId
    run.Press("Courtyard")
    run.WaitForPanel("ConstructAct/LunarFestival/CSPConstructMain")
    run.Press(group)
    run.WaitUntilReady()
    return function() if IsIn("PanelDecorateBuy") then run.Press("Confirm") end end
  end },
  { "a quest", function()
    local quests = QuestManager.Instance
    if quests:IsDayFinished() and not quests:IsLastDay() then Story.GrantPrizeAndStartNextDay() end
    local quest = story.FindStartableQuest()
    if not quest then return function() end end
    Player():AddStar(story.Quest(quest).StarCount)
    quests:StartQuest(quest)
    run.Seconds(random() * 3)
    return ChooseStyle
  end },
  { "his quests", OpenBy("Quests", "PanelNewQuest") },
  { "the cart", OpenBy("Coins", "PanelShop") },
  { "the settings", OpenBy("Settings", "PanelSettings") },
  { "a level's panel", OpenBy("Play", "StartLevel") },
  { "the back key", function()
    run.Back()
    return function() end
  end },
}

-- ---- What opens by itself: the name of the panel, and the function that makes it open.

-- Returns a function that runs the check in the queue of the home scene's pop-ups.
local function ByQueue(check)
  return function()
    PopPanelManager.Instance:Reset()
    PopPanelManager.Instance:AddShowPanelFunc(check)
    PopPanelManager.Instance:ShowNextPanel()
  end
end

local Visitors = {
  { "PanelNewQuest", ByQueue(function() -- as on the first day, when the list opens by itself
    Home().PuzzleResult.IsSuccess = true
    Override("Tessel.Construct.UserInfoManager.GetQuestFinished", function() return false end)
    local opens = QuestManager.Instance:CheckAutoOpenQuestPanel()
    Override("Tessel.Construct.UserInfoManager.GetQuestFinished", nil)
    return opens
  end), mayStayAway = true }, -- the list doesn't open if the player has already read it
  { "PanelDailyReward", ByQueue(function()
    DailyRewardManager.Instance:Forget() -- forgets today's daily reward, which may already have been opened
    DailyRewardManager.Instance:SetDailyRewardData(Protocol.ProtoDailyRewardData({}))
    return DailyRewardManager.Instance:CheckAndShowDailyReward()
  end) },
  { "PanelUpdateVersionReward", ByQueue(function()
    local address = IpConfig.CombineUrl("pictures/night.jpg", false)
    MailManager.Instance:UpdateMailDataList({ Protocol.MailData({ Id = random(1000, 1000000), MailType = Protocol.MailType.ANNOUNCEMENT, ImageURL = address }) })
    return UpdateVersionRewardHelper.CheckShowUpdateVerisonPanel()
  end) },
  { "PanelRate", function()
    Player().Info.RateColdEndTime = 0
    RateManager.Instance:PlayRateQuest()
  end, mayStayAway = true },
  { "PanelProfile", function() -- this panel opens after a live event's scene
    ActivityUtil.StartScreenPlay(Scene, "PanelProfile", Courtyard, "start", function() end)
  end, mayStayAway = true }, -- if another scene interrupts that scene, the panel doesn't open
  { "ChooseProcess", function()
    GameDataManager.Instance:ShowChooseData(Protocol.LoginResponse({ UDID = "another", UData = { Level = 3 } }))
  end, mayInterrupt = true },
}

-- ---- Between two combinations

-- Panels that lead to another scene. The player closes them.
local LeadAway = { StartLevel = true, PanelProfile = true, PanelTripInvitation = true }

local function AnswerTop()
  if Top() and LeadAway[Top().name] then return run.Press("Close") end
  if IsIn("PanelDecorateSelect") and RepairManager.Instance.IsRepairing then return ChooseStyle() end
  player.Act()
end

-- Answers all panels, scenes and tutorials that open, but doesn't start anything new, such as a level. Returns when the
-- home scene has been quiet for some seconds.
local function CloseAllPanels()
  local since
  run.Until("all scenes and panels in the home to end: " .. player.DescribeSituation(), function()
    if player.IsAtRest() and not story.IsPlaying(Scene) then
      since = since or Clock.Time()
      return Clock.Time() - since > Calm
    end
    since = nil
    if UIManager.CanClickStatic() and (Top() or Home().IsScreenplayBlock or TutorialManager.IsTutorialRunning()) then AnswerTop() end
  end, 90)
end

local function Looks()
  local looks = {}
  for _, facility in ipairs(RegionManager.Instance:AllFacilities()) do looks[facility.FacilityFullGUID] = facility.CurrentSelect end
  return looks
end

-- Checks that every facility looks the same after the scene is reloaded, as at the next start.
local function CheckLooks()
  local before = Looks()
  Home():ForceReload()
  for thing, look in pairs(Looks()) do
    assert(not before[thing] or before[thing] == look, ("%s has the style %s, but after a restart %s"):format(thing, before[thing], look))
  end
end

local payments = 0

-- Returns the number of styles that the player owns, read from the stored save.
local function CountOwnedStyles()
  local count, seen = 0, { [""] = true }
  for _, facility in ipairs(RegionManager.Instance:AllFacilities()) do
    local record = not seen[facility.RepairID] and RepairData.CreateRepairData(facility.RepairID)
    seen[facility.RepairID] = true
    if record then record:InitFromUserData() end
    for style = 1, 3 do count = count + (record and record:IsPaid(tostring(style)) and 1 or 0) end
  end
  return count
end

local function CheckHome()
  assert(not RepairManager.Instance.IsRepairing and QuestManager.Instance.CurrentProcessingQuest == "", "a choice or a quest did not end")
  CheckLooks()
  run.Press("Play")
  run.WaitForPanel("StartLevel")
  run.Back()
  run.WaitUntilClosed("StartLevel")
  run.Seconds(0.6) -- wait while the status bars slide in
end

-- ---- A live event ends

local function EndCourtyard() event.AdvanceClock(ActivityManager.Instance:GetActivity(Courtyard).SecondsToClose + 1) end

local function EndEventDuringLesson()
  TutorialManager.Instance:CheatStartTutorial(49)
  run.Until("the tutorial", tutorial.WaitingPanel)
  EndCourtyard()
  run.Until("the tutorial to end", function() return not TutorialManager.IsTutorialRunning() end)
  CheckHome()
end

-- The event ends while the player looks at a decoration. The player can still buy it. Only afterwards the remaining
-- tokens are exchanged.
local function EndEventDuringPurchase()
  local courtyard, group = ActivityManager.Instance:GetActivity(Courtyard), "yalda_tree"
  courtyard:ResetFacilityStyles()
  courtyard:SetTokenValue(20)
  run.Press("Courtyard")
  run.WaitForPanel("ConstructAct/LunarFestival/CSPConstructMain")
  run.Press(group)
  run.WaitForPanel("PanelDecorateBuy")
  EndCourtyard()
  run.Seconds(3)
  run.Press("Confirm")
  CloseAllPanels()
  local row = ConfManager.Instance:LoadRepairGroupInfoSheet():GetRepairGroupInfoData(group)
  assert(ActivityManager.Instance:GetActivity(Courtyard):CheckHasBoughtRepairGroup(row), "the tree disappeared with the event")
  run.Until("the exchange", function() return ActivityManager.Instance:GetActivity(Courtyard):GetTokenValue() == 0 end)
end

-- ---- One combination

local expected -- the panel that was triggered and has not opened yet

local function WatchPanelOpenings()
  run.Before("Tessel.Construct.UserInfoManager.CostGold", function() payments = payments + 1 end)
  local open = UIManager.Open
  function UIManager.Instance:Open(name, data)
    player.DisableQuit(name, data)
    if expected and name == expected[1] then
      local holder = not expected.mayInterrupt and (Top() and Top().name or Home().IsScreenplayBlock and "a scene" or Pointers.IsPressed() and "a finger")
      expected = nil
      assert(not holder, ("%s opened during %s"):format(name, holder))
    end
    return open(self, name, data)
  end
end

local Reactions = {
  ["goes on"] = function(goOn) goOn() end,
  ["closes it"] = function(goOn, doing)
    if doing.isHeld then goOn() end
    if Top() then run.Back() end
  end,
  ["lets it be"] = function(goOn, doing)
    run.Seconds(5)
    if doing.isHeld then goOn() end
  end,
}
local ReactionNames = { "goes on", "closes it", "lets it be" }

-- `doing` is what the player does (see Doings). `visitor` is the panel that opens by itself meanwhile (see Visitors).
local function PlayWithInterruption(doing, visitor, reaction)
  Player():SetGold(5000)
  local owned = CountOwnedStyles() - payments
  local goOn = doing[2]()
  run.Seconds(random() * 0.5)
  expected = visitor
  visitor[2]()
  run.Seconds(random() * 2)
  if visitor.mayInterrupt then AnswerTop() end
  run.WaitUntilReady()
  Reactions[reaction](goOn, doing)
  CloseAllPanels()
  if not visitor.mayStayAway then run.Until(visitor[1] .. " to open", function() return not expected end) end
  expected = nil
  CloseAllPanels()
  assert(CountOwnedStyles() - payments >= owned, "the player has paid without getting a style") -- styles that come with a quest are free
  CheckHome()
end

-- ---- In a level: the player has opened the shop of a tool when the level is won.

local function WinUnderTheShop(reaction)
  level.Enter()
  Player():AddItem(10001, -Player():GetUserItemQuantity(10001))
  run.Press("Hammer")
  run.WaitForPanel("PanelItemBuy")
  if reaction == "pays" then PurchaseFunctions.Instance:OnBuyProductByID("PanelItemBuy", "coins_small") end
  PuzzleGameMain.Instance.Level:EndGame(true)
  if reaction == "pays" then run.CollectPrizes() end
  if reaction == "goes on" and IsIn("PanelItemBuy") then pcall(run.Press, "Buy") end
  run.WaitForPanel("PanelSkipLastBonus")
  assert(not Top(), "the bonus opened above a shop")
  run.Until("the win", function() return IsIn("SuccessPanel") end, 90)
  run.WaitForPanel("SuccessPanel")
  run.Press("Continue")
  run.WaitForScene("ConstructGame")
  CloseAllPanels()
end

-- ---- On the trip's map: the player presses the back key while the road is being drawn.

local function GoBackInTheMapsOpening()
  event.JoinNextRun("Act_HawaiiTrip", nil, true)
  CloseAllPanels()
  Trip.OpenMap()
  run.Until("the map", function() return HawaiiTripSceneManager.Instance end)
  run.WaitForScene(Trip.Scene)
  assert(HawaiiTripSceneManager.Instance.IsUIHidden, "the map did not start with its opening")
  run.Back()
  run.Seconds(1.2)
  assert(HawaiiTripSceneManager.Instance.IsUIHidden and not IsIn("PanelTips"), "the question to leave opened during the map's opening")
  player.PlayUntil(function() return not HawaiiTripSceneManager.Instance.IsUIHidden end)
end

-- Plays `count` random combinations of what the player is doing, what opens by itself, and how the player reacts.
function turns.PlayRandomInterruptions(seed, count)
  math.randomseed(seed)
  Random.Seed(seed)
  run.StopAtFirstError()
  run.Quiet = true
  AllowErrors("OnRepSaveUserData") -- this run opens the question which save to keep without a second save, so the server refuses the answer
  run.WithOffers, run.WithLetters = false, false
  tutorial.MarkFinished(60)
  run.InstallPacks()
  run.WaitForHome()
  for _, scene in ipairs({ EndEventDuringLesson, EndEventDuringPurchase, WatchPanelOpenings }) do
    event.JoinNextRun(Courtyard, nil, true)
    CloseAllPanels()
    scene()
  end
  run.WithLetters, Player().Info.TotalLoginDays = true, 2
  for at = 1, count do
    local doing, visitor, reaction = OneOf(Doings), OneOf(Visitors), OneOf(ReactionNames)
    ActivityManager.Instance:GetActivity(Courtyard):SetTokenValue(random(0, 20))
    print(("%d %s, %s; he %s"):format(at, doing[1], visitor[1], reaction))
    PlayWithInterruption(doing, visitor, reaction)
  end
  for _, reaction in ipairs({ "goes on", "pays", "lets it be" }) do WinUnderTheShop(reaction) end
  GoBackInTheMapsOpening()
end

return turns
