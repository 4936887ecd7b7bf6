-- Icons in the home scene, for the live events whose icons aren't created by C++. RegisterActivityEntrance gets the
-- name of the icon, the id of the live event, and the function that a press calls.
local icons = ActivityEntranceManagerContainer.Instance
local function MakeOpener(panel)
  return function()
    if UIManager.CanClickStatic() then UIManager.Instance:Open(panel) end
  end
end
icons:RegisterActivityEntrance("Lanterns", "Act_MainThread", MakeOpener("PanelMainLineActivity"))
icons:RegisterActivityEntrance("Flowers", "Act_FlowerDecoration", MakeOpener("Flower/CSPFlowerMain"))

-- If the player has started the trip, the icon still opens its map after the event has ended.
icons:RegisterActivityEntrance("Trip", Trip.Id, function()
  if UIManager.CanClickStatic() then Trip.OpenMap() end
end, HawaiiTripManager.CanEnterMap)

-- Opens the panel for the current state of the league: the reward, the start panel or the ranking.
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
  -- Seconds until this week's league closes, or until the next one opens.
  local rest = math.max(league.SecondsToClose, league.SecondsToOpen)
  label:SetText(league.LatestState == Protocol.ActivityState.COMPLETED and Translate("UI_Common_Collect") or TimeUtilityLua.SecondsToTimeString(rest))
end)

-- Shows the lanterns along the lane while their live event is open, and lights those that the player has won. The
-- lanterns stay when all five are won. No quest adds them to the home, so this function adds them each time the home
-- scene is loaded.
local Lanterns, isHome, hung = "Act_MainThread", false, nil -- hung: a lantern; null if the home has none
local function UpdateLanterns()
  local events = ActivityManager.Instance
  local isOpen = events:IsActivityOpened(Lanterns) and events:GetActivity(Lanterns).IsInOpenPeriod
  if isOpen == IsNull(hung) then
    if not events:IsActivityOpen(Lanterns) then
      events:CallActivityPlotHandler(isOpen and "Act_MainThread_Start_Complete" or "Act_MainThread_End")
    end
    hung = isOpen and RegionManager.Instance:FindFacilityByGUID("Lobby:lantern1") or nil
  end
  -- LightLanterns(true) also lights the newest lantern. Only do this while no screenplay runs, because the screenplay
  -- may be about to light this lantern itself.
  local isAtRest = UIManager.CanClickStatic() and not ConstructManager.Instance.IsScreenplayBlock
  if isOpen then events:GetActivity(Lanterns):LightLanterns(isAtRest) end
end
Tessel.Construct.SceneSwitcher.Instance:AddListener({
  OnSceneEnter = function(_, scene)
    isHome, hung = scene == "ConstructGame", nil
    if isHome then UpdateLanterns() end -- update them now, while the curtain between the scenes still hides the home
  end,
  OnSceneExit = function() isHome = false end,
})
EventManager.AddListener("OnSecond", function()
  if isHome then UpdateLanterns() end
end)

-- Keeps the home dark while the courtyard event is open (see LongestNight). While the player chooses a style, it is
-- day.
local function UpdateHomeDarkness()
  local isKept = LongestNight.IsNow() and not RepairManager.Instance.IsRepairing
  NightControl.SetEventNight(isKept and NightControl.ENightDepth.Middle or NightControl.ENightDepth.None)
end
Tessel.Construct.SceneSwitcher.Instance:AddListener({ OnSceneEnter = function(_, scene)
  if scene == "ConstructGame" then UpdateHomeDarkness() end
end })
EventManager.AddListener("OnSecond", UpdateHomeDarkness)
