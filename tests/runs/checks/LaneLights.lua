-- The lanterns hang in the lane only for their event. They shine while it goes on, and a tap on them tells about it.
local run = require("tests.runs.lib.run")
local event = require("tests.runs.lib.event")
local player = require("tests.runs.lib.player")
run.WithTutorial, run.WithLetters, run.WithOffers = false, false, false
run.Home()

local home = ConstructManager.Instance
local function Lights() return RegionManager.Instance:FindFacilityByGUID("Lobby:lanelights") end
local function Hang() return Lights() and Lights().IsVisible end
local function Shines() return Hang() and not Lights():IsTrash() end

-- On the middle of the first one.
local function Tap()
  local corners, middle = Lights():Object():Get(PolygonCollider):Path(0), Vector2()
  for _, corner in ipairs(corners) do middle = middle + corner * (1 / #corners) end
  local place = Lights():Place():PointToWorld(Vector3(middle.x, middle.y, 0))
  home.CameraCtrl:CameraMoveTo(place, true)
  run.Frames(3)
  local point = home:WorldToScreen(place)
  run.Tap(Vector2(point.x, point.y))
end

assert(not Hang())
event.Reach("Act_MainThread", nil, true)
event.Return()
assert(Shines())
home:GetSplitPackController():RebuildHome() -- as a pack does that arrives
assert(Shines())
event.EndGreetings()
Tap()
run.Panel("PanelMainLineActivity")
run.Shot("Tapped")
run.Press("Close")

-- All five are lit. Then he finds them so after a restart, however quick.
for _ = 1, 5 do MarlowFramework.MarlowEventManager.instance:Raise(AttribEvent.CreateEvent(AttribType.Level, 0, 20)) end
player.StayAway(1800)
UIManager.Instance.sinceSecond = -2 -- no second ends on the way
run.Until("the restart", function() return Scenes.Active() ~= "ConstructGame" end)
run.Home()
run.Until("them to shine", Shines)
home:GetSplitPackController():RebuildHome()
run.Until("them to shine again", Shines)
event.Wait(3 * event.Day)
run.Until("them to go out", function() return not Shines() end)
event.EndGreetings()
Tap()
run.Seconds(1)
assert(not UIManager.Instance:Top())
event.Return()
assert(not Hang())
