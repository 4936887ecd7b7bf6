-- What scenes and plots cost in the furnished home, in processor time and against a quiet frame:
--   ./play --offscreen --offline --no-draw --run tests/runs/SceneFrames.lua
-- It then counts what plots leave behind. With drawing, the threads of a software rasteriser would drown the figures.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
run.HavePacks()
run.Home()
story.SkipTo("livingroom_d1_samovar")
run.Quiet = true
Log.Switch(false)
local screenplays, plots = ScreenplayManager.Instance, AutoPlotAIManager.Instance
local ansel = Tessel.Construct.PersonManager.Instance:AddPerson("Ansel")

local function Cost(work)
  local began = os.clock()
  work()
  return (os.clock() - began) * 1000
end

local function QuietFrame()
  local costs = {}
  for at = 1, 61 do costs[at] = Cost(run.Frames) end
  table.sort(costs)
  return costs[31]
end

run.Seconds(3)
local quiet = QuietFrame()
print(("a quiet frame: %.3f ms"):format(quiet))
local function Tell(what, cost) print(("%s: %.4f ms, %.3g quiet frames"):format(what, cost, cost / quiet)) end

for _, time in ipairs({ "first", "second" }) do
  Tell("the frame of a clip's " .. time .. " play", Cost(function()
    ansel:PlayAnimation("wave")
    run.Frames()
  end))
  ansel:ResetAnim()
  run.Seconds(1)
end

for _, name in ipairs({ "lobby_d1_0_openning", "livingroom_d1_samovar" }) do
  for _, time in ipairs({ "first", "second" }) do
    Tell(("the frame of the %s start of %s"):format(time, name), Cost(function()
      screenplays:StartScreenplay(name)
      run.Frames()
    end))
    screenplays:ClearScreenplay()
    run.Seconds(1)
  end
end

-- Without plots, the lines look for one every 0.7 s.
plots:ClearAllPlots()
for line = 0, 14 do
  plots:EnsureLine(line)
  plots:DoStartAutoPlot(line)
end
run.Seconds(6)
local Turns = 20000
Tell("fifteen waiting lines", Cost(function() for _ = 1, Turns do plots:OnFrame() end end) / Turns)

-- ---- What plots leave behind.

local function Objects(object)
  local count = 1
  for at = 0, object:ChildCount() - 1 do count = count + Objects(object:Child(at)) end
  return count
end

local played = 0
run.Before("AutoPlotAIManager.DOPlayPlot", function() played = played + 1 end)
for _, count in ipairs({ 50, 250, 450 }) do
  plots:DoStart()
  run.Until("plots", function() return played >= count end, 9000)
  plots:DOPauseAutoPlot()
  run.Until("the last plot to end", function() return not screenplays.ActorControllerList[1] end)
  run.Seconds(10)
  local objects = 0
  for _, place in ipairs(FindAll(Transform)) do
    if not place:Object():Parent() then objects = objects + Objects(place:Object()) end
  end
  local timers = #MarlowFramework.FrameTimer.Instance._worker._waitingTimers + #TimerUtility.Instance._visual.running
  print(("after %d plots: %d objects, %d timers"):format(played, objects, timers))
end
