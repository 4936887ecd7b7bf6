-- Simulates ten years by changing the server's clock. Every three months, for two weeks, the player takes part in all
-- live events, reaches their goals and takes their rewards. The player also makes two purchases a week. Veteran.lua
-- continues with the save.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")

local Seasons, Season, Fortnight, Between = 40, 91, 14, 2 -- Seasons is a count, the others are days
local PurchasesASeason = 2 * Season // 7

Meter.Pace(false)
Meter.Rasterise(false)
run.WaitForHome()
local events, bus, player = ActivityManager.Instance, MarlowFramework.MarlowEventManager.instance, Player()

local asked, answered = 0, 0
run.Before("ActivityManager.LoadRemoteActivity", function() asked = asked + 1 end)
run.Before("ActivityManager.OnRemoteActivityState", function() answered = answered + 1 end)

local runs = 0
local function CompleteAllEvents()
  events:UpdateAllActivity()
  events:InitActivityData()
  run.Until("the server's events", function() return asked == answered end)
  for _, activity in ipairs(events:GetAllActivities()) do
    if activity:CanJoinActivity() then
      events:JoinActivity(activity.ActivityId)
      runs = runs + 1
    end
  end
  bus:Raise(AttribEvent.CreateEvent(AttribType.Level, 0, 20))
  for _, activity in ipairs(events:GetAllActivities()) do
    for _, stage in ipairs(events:GetAllCompletedStages(activity.ActivityId)) do events:SendReward(activity.ActivityId, stage.StageId, false) end
  end
end

for _ = 1, Seasons do
  for _ = 1, Fortnight // Between do
    event.AdvanceClock(Between * event.Day)
    CompleteAllEvents()
  end
  for _ = 1, PurchasesASeason do player:OnPaySuccess("coins_purse") end
  event.AdvanceClock((Season - Fortnight) * event.Day)
end
assert(runs >= 6 * Seasons, "he has taken part only " .. runs .. " times")
player:SaveData()
GameDataManager.Instance:SendUserData()
run.Until("the upload", function() return not GameDataManager.Instance:IsUploading() end)
