-- Status bar of the tower's scene. When the player returns with new bricks, it also shows how the new floors are built.
local TowerBars = Class(Panel)

local ScrollSeconds, LoadSeconds = 0.8, 4
local Complete = 3 -- value of ELayerState for a floor that is completely built
local Steps = { "BuildingStart", "BuildingHalf", "BuildComplete" }

function TowerBars:Awake()
  UIManager.Instance:AddBars(self.object)
  local ui = self.ui
  self:Click(ui.Button_Home, self.GoHome)
  self:Click(ui.Button_Gifts, function() UIManager.Instance:Open("PocketBuilding/CSPCollect") end)
  self:Click(ui.Button_Guide, function() UIManager.Instance:Open("PocketBuilding/CSPInstruction") end)
  self:Click(ui.Button_Play, function() ActivityUtil.TryOpenStartLevel() end)
  -- This event is raised when the scene's opening animation has ended.
  self:Listen("OnUnhideStatusBar", function()
    if self.isBuilt ~= nil then return end
    self.isBuilt = false
    self.behaviour:StartRoutine(function()
      self:BuildReachedFloors()
      self.isBuilt = true
    end)
  end)
end

-- Labels the button "Get bricks", or "Play" if the tower is complete.
function TowerBars:Start()
  local score = PocketBuildingActivityEx.GetStepScore(PocketBuildingActivity.ActIns)
  local isDone = PocketBuildingUtil.ScoreToLayer(PocketBuildingActivity.GetLayerConf(), score) < 0
  self:ShowText(self.ui.Button_Play, isDone and "UI_Common_START" or "tower_play")
  self:ShowText(self.ui.Text_Ask, "UI_Common_Ask")
end

function TowerBars:GoHome() UIEzSceneSwitcher.Instance:LoadScene("") end

-- The following functions build floors. Call them only in a coroutine.

local function Wait(seconds) coroutine.yield(Seconds(seconds)) end

-- Returns the cell of this floor, or nil if the player has scrolled away from it.
local function CellOf(index)
  local list = FindFirstExact(PocketSceneBuildingManager).loopScrollRect
  local place = list.TotalCount - 1 - index - list.ItemTypeStart
  if place < 0 or place >= list.ItemTypeEnd - list.ItemTypeStart then return end
  return list.content:Object():Child(place):Get(BuildingLayerBase)
end

-- Waits until the room of this floor is loaded, which takes a while on a slow device. Returns the cell of the floor.
-- Returns nil if the player has scrolled away from it, or if the loading takes too long.
local function AwaitRoom(index)
  local last = Clock.Time() + LoadSeconds
  while true do
    local cell = CellOf(index)
    if not cell or cell.IsRoomShown then return cell end
    if Clock.Time() > last then return cell:Init(index) end -- shows the floor without its animation
    coroutine.yield()
  end
end

local function Show(index, state)
  local cell = AwaitRoom(index)
  if not cell then return end
  cell:SetSpineConvState(("conv%d_%d"):format(state, state + 1), "idle" .. state + 1)
  PlaySound("FurnitureChange")
  Wait(cell.LayerFloorSpine:Length())
  cell = CellOf(index)
  if state < Complete or not (cell and cell.LayerBonus.BonusNode:Object():Active()) then return end
  PlaySound("GiftOpen")
  local opened = false
  cell.LayerBonus:Open(function() opened = true end)
  while not opened do coroutine.yield() end
end

-- Scrolls to each floor that has new steps, shows how they are built, and grants the gift of each complete floor.
-- Stores each step before showing it. If the player leaves in between, they miss an animation, but get no gift twice.
function TowerBars:BuildReachedFloors()
  while true do
    local tower = PocketBuildingActivity.ActIns
    local index = tower and tower:GetCanSceneUnlockAnyFloor() or -1
    if index < 0 then return end
    local there = false
    PocketBuildingSceneLocator.GetService():ScrollToFloor(index, ScrollSeconds, function() there = true end)
    while not there do coroutine.yield() end
    self:BuildReachedSteps(PocketBuildingActivity.GetLayerConf():GetPocketLayerInfoData(index))
  end
end

function TowerBars:BuildReachedSteps(floor)
  for state, step in ipairs(Steps) do
    local tower = PocketBuildingActivity.ActIns -- read again, because a save from the server replaces all live events
    if not tower or tower.Data.StepScore < floor[step] then return end
    if tower.Data.SceneStepScore < floor[step] then
      tower:DEBUGSetSceneStepScore(floor[step])
      if state == Complete then DecorationRecords.Grant({ PocketBuildingActivity.GetRepairGroupInfo(floor.BonusRepairGroupId) }) end
      Show(floor.LayerIndex, state)
    end
  end
end

return TowerBars
