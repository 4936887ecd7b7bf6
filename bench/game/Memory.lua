-- Measures the game's highest memory use at the end of any frame. A new player plays the whole story without a break,
-- chooses all styles of facilities in turn, and plays a level after every few quests. At the end, live events and
-- offers are added to the home scene. The argument is the memory use of an empty window in bytes, which is subtracted
-- from the results.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local story = require("tests.runs.lib.story")
local meter = require("bench.game.meter")
local fullhome = require("bench.game.fullhome")

local EmptyWindow, Limit = require("tests.runs.lib.words").ReadArguments("EmptyWindow").EmptyWindow, 150
local Levels = { 5, 12, 19, 26, 33, 40, 47, 54, 57, 60 }
local QuestsAVisit = 5
-- Only one of 60 frames is drawn, to save time. Some frames must be drawn, because the rasteriser's memory counts, too:
-- it stores the triangles of a frame, and compiled code for each kind of draw call.
local PaintEvery = 60

local places = {}
for _, scene in ipairs({ "ConstructGame", "PuzzleGame" }) do places[scene] = { most = 0, painted = 0, painting = 0 } end
local doing, frames = "the start", run.Frames
-- Replaces run.Frames(), which runs `count` frames, to measure the memory use after each frame.
function run.Frames(count)
  for _ = 1, count or 1 do
    -- Always draws while the scene changes. Otherwise the rasteriser would keep the textures of the last drawn frame in
    -- memory.
    local paints = Clock.Frame() % PaintEvery == 0 or Tessel.Construct.SceneSwitcher.Instance.IsSwitching
    local before = paints and Meter.Totals()
    Meter.Rasterise(paints)
    frames()
    local place, bytes = places[Scenes.Active()], Meter.Resident()
    if place and bytes > place.most then place.most, place.doing = bytes, doing end
    if place and paints then
      place.painted, place.painting = place.painted + 1, place.painting + meter.Minus(Meter.Totals(), before).rasteriser
    end
  end
end

local function WatchScreenplay(name)
  doing = name
  story.Style = story.Style % 3 + 1
  story.Watch(name, function() return not ConstructManager.Instance.IsScreenplayBlock and not story.IsPlaying(name) end)
end

local function Play(number)
  doing = "level " .. number
  meter.CloseWindows()
  Player().Info.Level = number
  run.Press("Play")
  run.WaitForPanel("StartLevel")
  level.Start()
  PuzzleGameMain.Instance.Level.LeftStep = 99
  while level.WaitForMove() do level.MakeBestMove() end
  run.Until("the last bonus", function() return UIManager.Instance:Find("SuccessPanel") end, 120)
  run.WaitForPanel("SuccessPanel")
  run.Press("Continue")
  run.WaitForHome()
  meter.CloseWindows()
end

run.InstallPacks()
Meter.Pace(false)
run.WaitForScene("ConstructGame")
EventManager.AddListener("evtLevelCreated", function()
  MarlowFramework.TesselRandom.InitState(1, 1)
  NodeFactory.InitState(1, 1)
end)
run.Seconds(1)
WatchScreenplay("the opening")
run.WaitForHome()
local quests, done = QuestManager.Instance, 0
while quests:HasQuest() do
  local id = story.FindStartableQuest()
  if id then
    Player():AddStar(story.Quest(id).StarCount)
    quests:StartQuest(id)
    WatchScreenplay(id)
    done = done + 1
    if done % QuestsAVisit == 0 and #Levels > 0 then Play(table.remove(Levels, 1)) end
  else
    Story.GrantPrizeAndStartNextDay()
  end
end
assert(done > 0, "this is no new player")
doing = "the full home"
fullhome.AddEventsAndOffers()
for _, number in ipairs(Levels) do Play(number) end

local function Row(what, place)
  meter.Row("memory above an empty window, " .. what, math.ceil((place.most - EmptyWindow) / 1e6), Limit, "MB", place.doing)
  meter.Row("the rasteriser's time a frame, " .. what, place.painting / place.painted * 1000, nil, "ms")
end
Row("home", places.ConstructGame)
Row("level", places.PuzzleGame)
