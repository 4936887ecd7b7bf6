-- Night, lamps, snow and camera effects in the home scene. With the command-line argument "shots", the check saves
-- screenshots.
local run = require("tests.runs.lib.run")
local function Shot(name)
  run.Frames(2)
  run.OptionalShot(name)
end
local Depth = NightControl.ENightDepth

-- The night needs three render targets, and a fourth if shaders can't read the screen.
local function HasTargets() return RenderTarget.InUseCount() == 3 or RenderTarget.InUseCount() == 4 end

run.WaitForHome()
local home, regions = ConstructManager.Instance, RegionManager.Instance
local camera = Camera.Main():Object()
local night = camera:Get(NightControl)
Shot("Day")
assert(RenderTarget.InUseCount() == 0, "a render target is in use during the day")

regions:UnlockRegion("Garden")
for _, id in ipairs({ "Lobby:fireplace", "Lobby:lamps", "Garden:lanterns" }) do
  local lamp = regions:EnsureFacilityPrepared(id)
  lamp:SetAsNew()
  lamp:SwitchLamp(true)
end
for _, depth in ipairs({ "Light", "Middle", "Dark" }) do
  NightControl.OpenNightStatic(Depth[depth], 0.1, 1)
  run.Seconds(0.15)
  assert(night.Factor == 1 and HasTargets())
  Shot(depth)
end

-- SetSize() only lasts for one frame. The next frame reads the window's size again.
Display.SetSize(960, 720, 0)
run.Frames(1)
assert(camera:Child("BrightCamera"):Get(Camera):Target():Width() == 480 and HasTargets(), "the light did not follow the new screen size")

local weathers = WeatherSystemContainer.Instance
home.CameraCtrl:CameraMoveTo(Vector3(-36.3, -13, 0), true)
weathers:AddWeather("FX_christmas_snow", function() return true end)
run.Seconds(0.4)
weathers.WeatherSystemIns:NeedShowWeather(true, true)
assert(camera:FindInTree(WeatherBase).Alpha == 1, "no snow over the garden")
Shot("Snow")
weathers:RemoveWeather()
NightControl.CloseNightStatic(0.1)
run.Seconds(0.15)
assert(not night.isEnabled and RenderTarget.InUseCount() == 0)

local grading = camera:Get(BrightnessSaturationAndContrast)
grading:DOContrast(0.5, 0)
home.CameraCtrl:CameraMoveTo(Vector3(-25, 3, 0), true)
Shot("Graded")
assert(grading.contrast == 0.5)
grading:DOContrast(1, 0.1)
run.Seconds(0.15)
assert(not grading:Enabled())
camera:Add("GaussianBlur").gaussianBlurShader = Shaders.Find("Image/Blur")
Shot("Blurred")
assert(RenderTarget.InUseCount() == 0)

-- If the night is switched on during loading, it begins in the home scene, unless another save has replaced the current
-- one.
for _, isOverwritten in ipairs({ false, true }) do
  Override("GameDataManager.ConsumeWasOverwritten", function()
    NightControl.OpenNightStatic(Depth.Dark, 0, 1)
    return isOverwritten
  end)
  RestarterManager.Instance:KillAndRestartGame()
  run.WaitForScene("LoginScene")
  run.WaitForHome()
  assert(Camera.Main():Object():Get(NightControl).isEnabled ~= isOverwritten)
end
