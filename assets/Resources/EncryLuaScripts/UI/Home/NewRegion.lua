-- A region that a new day opens lies in shadow until the day's gift is taken. Then the camera goes there, and light comes.
local NewRegion = {}

local Shadow = 0.5 -- that of a locked region
local WaySeconds, LightSeconds, RestSeconds = 1, 0.8, 0.7
local AllBars = { 1, 2, 3, 4 }

local hidden

local function Shine(light)
  if IsNull(hidden) then return end
  hidden.ColorMultiIntensity = light
  hidden:RefreshFacilityColor()
end

-- The house outlives its scene, and nobody would lift the shadow later.
Tessel.Construct.SceneSwitcher.Instance:AddListener({ OnSceneExit = function() Shine(1) end })

-- Gives whether the change has opened one.
function NewRegion.OpenedBy(change)
  local locked = {}
  for _, region in ipairs(RegionManager.Instance.RegionList) do
    if not region.IsUnlocked then table.insert(locked, region) end
  end
  change()
  for _, region in ipairs(locked) do
    if region.IsUnlocked then
      hidden = region
      Shine(Shadow)
      return true
    end
  end
  return false
end

local function Unveil()
  ConstructManager.Instance.CameraCtrl:CameraMoveTo(hidden:CalculateAbsoluteBounds().centre, false)
  coroutine.yield(Seconds(WaySeconds))
  PlaySound("LevelWin")
  coroutine.yield(tweens.Change(hidden:Object(), function() return hidden.ColorMultiIntensity end, Shine, 1, LightSeconds))
  coroutine.yield(Seconds(RestSeconds))
end

function NewRegion.Show(done)
  UIManager.LockStatic("NewRegion")
  EventManager.DispatchEventWithData("OnHideStatusBar", AllBars)
  UIManager.Instance.behaviour:StartRoutine(function()
    Guarded(Unveil)
    UIManager.UnLockStatic("NewRegion")
    EventManager.DispatchEventWithData("OnUnhideStatusBar", AllBars)
    Guarded(Shine, 1)
    if Scenes.Active() == "ConstructGame" then done() end
  end)
end

return NewRegion
