-- While the app is in the background, a phone may destroy the graphics context, and create a new one later. The home
-- scene by day and by night and a level must look the same afterwards, including letters that are only drawn after the
-- change.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")

local function TakeScreenshot(name)
  run.Shot(name)
  return assert(Files.ReadText(Paths.Persistent() .. "/shots/" .. name .. ".png"))
end
local function CheckPictureAfterContextLoss(place)
  run.Seconds(2)
  Clock.SetTimeScale(0)
  local before = TakeScreenshot(place)
  Window.SimulateContextLoss()
  run.Frames(1)
  assert(TakeScreenshot(place .. " on the new device") == before, place)
  Clock.SetTimeScale(1)
end

run.WaitForHome()
CheckPictureAfterContextLoss("home")
NightControl.OpenNightStatic(NightControl.ENightDepth.Dark, 0.1, 1)
CheckPictureAfterContextLoss("night")
UIManager.Instance:Open("PanelTips", { content = "ژرفای ضخیم ثانیه Quixotic jumps" })
run.WaitForPanel("PanelTips")
CheckPictureAfterContextLoss("new letters")
run.Press("Ok")
run.Press("Play")
run.WaitForPanel("StartLevel")
level.Start()
CheckPictureAfterContextLoss("level")
