-- Measures the first start of the game, and all scenes of the story. Stores a save with a finished home, events and
-- offers for the next scripts, and a screenshot of this home.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
local meter = require("bench.game.meter")
local fullhome = require("bench.game.fullhome")

run.InstallPacks()
local start = meter.MeasureStart("new player")

local quests, scenes = QuestManager.Instance, meter.MakeSlowestFrameFinder()
local function Watch(name, start)
  scenes.Play(name, function()
    start()
    story.Watch(name, function() return not ConstructManager.Instance.IsScreenplayBlock and not story.IsPlaying(name) end)
  end)
end

Watch("the opening", function() run.Seconds(1) end)
run.WaitForHome()
Files.WriteText(Paths.Persistent() .. "/new-player.txt", ("%f %f %f %f"):format(start, meter.MeasureSaving()))
while quests:HasQuest() do
  local id = story.FindStartableQuest()
  if id then
    Player():AddStar(story.Quest(id).StarCount)
    Watch(id, function() quests:StartQuest(id) end)
  else
    Story.GrantPrizeAndStartNextDay()
  end
end
scenes.Row("worst frame of %d screenplays")

fullhome.AddEventsAndOffers()
Meter.Rasterise(true)
run.Shot("FullHome")
