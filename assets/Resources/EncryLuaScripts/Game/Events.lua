-- Icons at home for the live events that compiled code gives none: entrance, event, and the panel that it opens.
for _, row in ipairs({
  { "Lanterns", "Act_MainThread", "PanelMainLineActivity" },
  { "Flowers", "Act_FlowerDecoration", "Flower/CSPFlowerMain" },
}) do
  local entrance, event, panel = table.unpack(row)
  ActivityEntranceManagerContainer.Instance:RegisterActivityEntrance(entrance, event, function()
    if UIManager.CanClickStatic() then UIManager.Instance:Open(panel) end
  end)
end

-- Who has set out can still look around when the road is closed.
ActivityEntranceManagerContainer.Instance:RegisterActivityEntrance("Trip", Trip.Id, function()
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

ActivityEntranceManagerContainer.Instance:RegisterEntrance("League", function()
  local league = LeagueManager.Instance
  return league and league:CheckShowIconCondition() or false
end, OpenLeague, function(label)
  local league = LeagueManager.Instance
  if not league then return end
  local rest = math.max(league.SecondsToClose, league.SecondsToOpen) -- of this week, then until the next one
  label:SetText(league.LatestState == Protocol.ActivityState.COMPLETED and Translate("UI_Common_Collect") or TimeUtilityLua.SecondsToTimeString(rest))
end)

-- The lane's lanterns are lit when he comes home to their event. All five shine to its end, also after another start of
-- the game, and then they go out. He always finds the lane dark, for no quest has lit it.
local Lanterns, lit = "Act_MainThread", nil -- a home that is built anew has others
Tessel.Construct.SceneSwitcher.Instance:AddListener({ OnSceneEnter = function() lit = nil end })
EventManager.AddListener("OnSecond", function()
  local events = ActivityManager.Instance
  local wanted = events:IsActivityOpened(Lanterns)
  if wanted ~= IsNull(lit) or Scenes.Active() ~= "ConstructGame" then return end
  if not events:IsActivityOpen(Lanterns) then
    events:CallActivityPlotHandler(wanted and "Act_MainThread_Start_Complete" or "Act_MainThread_End")
  end
  lit = wanted and RegionManager.Instance:FindFacilityByGUID("Lobby:lanelights") or nil
end)
