-- The node of the tower's scene. Before the player's eyes it builds what he has earned since his last visit.
local TowerBars = Class(Panel)

local ScrollSeconds, LoadSeconds = 0.8, 4
local Complete = 3 -- ELayerState
local Steps = { "BuildingStart", "BuildingHalf", "BuildComplete" }

function TowerBars:Awake()
  UIManager.Instance:AddBars(self.object)
  local ui = self.ui
  self:Click(ui.Button_Home, self.GoHome)
  self:Click(ui.Button_Gifts, function() UIManager.Instance:Open("PocketBuilding/CSPCollect") end)
  self:Click(ui.Button_Guide, function() UIManager.Instance:Open("PocketBuilding/CSPInstruction") end)
  self:Click(ui.Button_Play, function() ActivityUtil.TryOpenStartLevel() end)
  -- The opening is over.
  self:Listen("OnUnhideStatusBar", function()
    if self.isBuilt ~= nil then return end
    self.isBuilt = false
    self.behaviour:StartRoutine(function()
      self:Build()
      self.isBuilt = true
    end)
  end)
end

-- A tower that stands needs no more bricks.
function TowerBars:Start()
  local score = PocketBuildingActivityEx.GetStepScore(PocketBuildingActivity.ActIns)
  local isDone = PocketBuildingUtil.ScoreToLayer(PocketBuildingActivity.GetLayerConf(), score) < 0
  self:Say(self.ui.Button_Play, isDone and "UI_Common_START" or "tower_play")
  self:Say(self.ui.Text_Ask, "UI_Common_Ask")
end

function TowerBars:GoHome() UIEzSceneSwitcher.Instance:LoadScene("") end

-- ---- What is built. All of these run inside the routine.

local function Wait(seconds) coroutine.yield(Seconds(seconds)) end

-- The floor's cell, if the player has not scrolled away from it.
local function CellOf(index)
  local list = FindFirst(PocketSceneBuildingManager).loopScrollRect
  local place = list.TotalCount - 1 - index - list.ItemTypeStart
  if place < 0 or place >= list.ItemTypeEnd - list.ItemTypeStart then return end
  return list.content:Object():Child(place):Get(BuildingLayerBase)
end

-- On a slow device the room may still be on its way.
local function AwaitRoom(index)
  local last = Clock.Time() + LoadSeconds
  while true do
    local cell = CellOf(index)
    if not cell or cell.IsFurnished then return cell end
    if Clock.Time() > last then return cell:Init(index) end -- then it comes as it has to look by now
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

-- Each step is stored before it is seen: who leaves now misses a picture, and gets no gift twice.
function TowerBars:Build()
  while true do
    local tower = PocketBuildingActivity.ActIns
    local index = tower and tower:GetCanSceneUnlockAnyFloor() or -1
    if index < 0 then return end
    local there = false
    PocketBuildingSceneLocator.GetService():ScrollToFloor(index, ScrollSeconds, function() there = true end)
    while not there do coroutine.yield() end
    self:BuildFloor(PocketBuildingActivity.GetLayerConf():GetPocketLayerInfoData(index))
  end
end

function TowerBars:BuildFloor(floor)
  for state, step in ipairs(Steps) do
    local tower = PocketBuildingActivity.ActIns -- events are made anew when the server's save arrives
    if not tower or tower.Data.StepScore < floor[step] then return end
    if tower.Data.SceneStepScore < floor[step] then
      tower:DEBUGSetSceneStepScore(floor[step])
      if state == Complete then DecorationRecords.Grant({ PocketBuildingActivity.GetRepairGroupInfo(floor.BonusRepairGroupId) }) end
      Show(floor.LayerIndex, state)
    end
  end
end

return TowerBars
