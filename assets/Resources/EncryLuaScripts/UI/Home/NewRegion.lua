-- When a new day opens a region, the region stays dark until the player has taken the day's prize. Then the camera moves
-- there, and the region becomes bright.
local NewRegion = {}

local Shadow = 0.5 -- brightness, the same as of a locked region
local WaySeconds, LightSeconds, RestSeconds = 1, 0.8, 0.7
local AllBars = { 1, 2, 3, 4 }

local hidden

local function SetRegionBrightness(light)
  if IsNull(hidden) then return end
  hidden.ColorMultiIntensity = light
  hidden:RefreshFacilityColor()
end

-- The home isn't destroyed with its scene. So make the region bright when the scene ends; nothing would do it later.
Tessel.Construct.SceneSwitcher.Instance:AddListener({ OnSceneExit = function() SetRegionBrightness(1) end })

function NewRegion.ListLocked()
  local locked = {}
  for _, region in ipairs(RegionManager.Instance.RegionList) do
    if not region.IsUnlocked then table.insert(locked, region) end
  end
  return locked
end

-- Keeps a region dark if it has opened since it was listed in `lockedBefore`. Returns false if no region has opened.
function NewRegion.DarkenOpened(lockedBefore)
  for _, region in ipairs(lockedBefore) do
    if region.IsUnlocked then
      hidden = region
      SetRegionBrightness(Shadow)
      return true
    end
  end
  return false
end

local function RevealRegion()
  ConstructManager.Instance.CameraCtrl:CameraMoveTo(hidden:CalculateAbsoluteBounds().centre, false)
  coroutine.yield(Seconds(WaySeconds))
  PlaySound("LevelWin")
  coroutine.yield(tweens.Change(hidden:Object(), function() return hidden.ColorMultiIntensity end, SetRegionBrightness, 1, LightSeconds))
  coroutine.yield(Seconds(RestSeconds))
end

function NewRegion.Show(done)
  UIManager.LockStatic("NewRegion")
  EventManager.DispatchEventWithData("OnHideStatusBar", AllBars)
  UIManager.Instance.behaviour:StartRoutine(function()
    Guarded(RevealRegion)
    UIManager.UnLockStatic("NewRegion")
    EventManager.DispatchEventWithData("OnUnhideStatusBar", AllBars)
    Guarded(SetRegionBrightness, 1)
    if Scenes.Active() == "ConstructGame" then done() end
  end)
end

return NewRegion
