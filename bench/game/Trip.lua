-- Counts memory allocations while the map of the road trip is open and the player does nothing. The map has animations
-- such as smoke, sheep and gulls.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local meter = require("bench.game.meter")

local FirstMinute, Minutes = 1, 2

Meter.Pace(false)
Meter.Rasterise(false)
run.WaitForHome()
event.JoinNextRun(Trip.Id, nil, true)
event.CloseGreetings()
HawaiiTripManager.Instance.ShouldOpenStage = 9
HawaiiTripManager.Instance:SaveData()
Trip.OpenMap()
run.WaitForScene(Trip.Scene)
run.Until("the whole way", function()
  local top = UIManager.Instance:Top()
  if top and UIManager.CanClickStatic() and (top.name == "PanelNewComic" or top.ui.Button_Collect:Object():Active()) then
    run.Press(top.name == "PanelNewComic" and "Next" or "Collect")
  end
  return not (top or HawaiiTripSceneManager.Instance.IsUIHidden)
end, 180)
GameDataManager.Instance:SendUserData() -- otherwise an automatic upload would start during the measurement
coroutine.yield(Seconds(FirstMinute * 60)) -- until lists have grown to their final size
Scripts.CollectAllGarbage() -- otherwise the game would do this during the measurement

Meter.Rest(Minutes * 3600)
coroutine.yield(Seconds(Minutes * 60 + 0.1))
local rested = Meter.Rested()
meter.Row("allocations at rest, the road trip's map", rested.allocations, 0, "", ("in %d of %d frames"):format(rested.frames, Minutes * 3600))
