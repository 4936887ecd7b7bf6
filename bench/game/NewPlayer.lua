-- A first start, and then every scene of the story. It leaves the save of a finished house.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
local meter = require("bench.game.meter")

run.HavePacks()
meter.Start("new player")

local quests, scenes = QuestManager.Instance, meter.Watch()
local function Watch(name, start)
  scenes.Play(name, function()
    start()
    story.Watch(name, function() return not ConstructManager.Instance.IsScreenplayBlock and not story.IsPlaying(name) end)
  end)
end

Watch("the opening", function() run.Seconds(1) end)
run.Home()
while quests:HasQuest() do
  local id = story.OpenQuest()
  if id then
    Player():AddStar(story.Quest(id).StarCount)
    Watch(id, function() quests:StartQuest(id) end)
  else
    Story.EndDay()
  end
end
scenes.Row("worst frame of %d screenplays")
