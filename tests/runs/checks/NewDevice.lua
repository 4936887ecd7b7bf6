-- A phone may take the drawing device away while the game rests, and gives another. At home and in a level all looks as before.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")

local function Picture(name)
  run.Shot(name)
  return assert(Files.ReadText(Paths.Persistent() .. "/shots/" .. name .. ".png"))
end
local function Compare(place)
  run.Seconds(2)
  Clock.SetTimeScale(0)
  local before = Picture(place)
  Window.LoseDevice()
  run.Frames(1)
  assert(Picture(place .. " on the new device") == before, place)
  Clock.SetTimeScale(1)
end

run.Home()
Compare("home")
run.Press("Play")
run.Panel("StartLevel")
level.Start()
Compare("level")
