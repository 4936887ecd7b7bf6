-- Icons at home for the live events that compiled code gives none: entrance, event, and the panel that it opens.
local icons = ActivityEntranceManagerContainer.Instance
local function Opens(panel)
  return function()
    if UIManager.CanClickStatic() then UIManager.Instance:Open(panel) end
  end
end
icons:RegisterActivityEntrance("Lanterns", "Act_MainThread", Opens("PanelMainLineActivity"))
icons:RegisterActivityEntrance("Flowers", "Act_FlowerDecoration", Opens("Flower/CSPFlowerMain"))

-- Who has set out can still look around when the road is closed.
icons:RegisterActivityEntrance("Trip", Trip.Id, function()
  if UIManager.CanClickStatic() then Trip.Visit() end
end, HawaiiTripManager.CanLookAround)

-- The league's icon leads to what it asks for now: more rockets, a look at the others, or a prize.
local function OpenLeague()
  if not UIManager.CanClickStatic() then return end
  local league, states = LeagueManager.Instance, Protocol.ActivityState
  local state = league and league.LatestState
  if state == states.COMPLETED then return league:GetLeagueReward() end
  if state then UIManager.Instance:Open("RocketLeague/" .. (state == states.PREOPEN and "PvpLeagueStart" or "PvpLeagueNormal")) end
end

icons:RegisterEntrance("League", function()
  local league = LeagueManager.Instance
  return league and league:CheckShowIconCondition() or false
end, OpenLeague, function(label)
  local league = LeagueManager.Instance
  if not league then return end
  local rest = math.max(league.SecondsToClose, league.SecondsToOpen) -- of this week, then until the next one
  label:SetText(league.LatestState == Protocol.ActivityState.COMPLETED and Translate("UI_Common_Collect") or TimeUtilityLua.SecondsToTimeString(rest))
end)

-- The lane's lanterns hang while levels can light them, and those that were won shine as long: also when all five are
-- won, and after another start of the game. He always finds the lane bare, for no quest has hung them there.
local Lanterns, isHome, hung = "Act_MainThread", false, nil -- a home that is built anew has others
local function TendLane()
  local events = ActivityManager.Instance
  local isOpen = events:IsActivityOpened(Lanterns) and events:GetActivity(Lanterns).IsInOpenPeriod
  if isOpen == IsNull(hung) then
    if not events:IsActivityOpen(Lanterns) then
      events:CallActivityPlotHandler(isOpen and "Act_MainThread_Start_Complete" or "Act_MainThread_End")
    end
    hung = isOpen and RegionManager.Instance:FindFacilityByGUID("Lobby:lantern1") or nil
  end
  local isAtRest = UIManager.CanClickStatic() and not ConstructManager.Instance.IsScreenplayBlock -- no scene is about to light one
  if isOpen then events:GetActivity(Lanterns):ShowLane(isAtRest) end
end
Tessel.Construct.SceneSwitcher.Instance:AddListener({
  OnSceneEnter = function(_, scene)
    isHome, hung = scene == "ConstructGame", nil
    if isHome then TendLane() end -- behind the curtain
  end,
  OnSceneExit = function() isHome = false end,
})
EventManager.AddListener("OnSecond", function()
  if isHome then TendLane() end
end)

-- Styles are chosen by daylight.
local function KeepNight()
  local isKept = LongestNight.IsNow() and not RepairManager.Instance.IsRepairing
  NightControl.KeepNight(isKept and NightControl.ENightDepth.Middle or NightControl.ENightDepth.None)
end
Tessel.Construct.SceneSwitcher.Instance:AddListener({ OnSceneEnter = function(_, scene)
  if scene == "ConstructGame" then KeepNight() end
end })
EventManager.AddListener("OnSecond", KeepNight)
