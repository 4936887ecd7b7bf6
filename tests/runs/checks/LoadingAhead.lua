-- Checks that everything in a quest's scene is requested from the worker threads before the scene, so that no frame
-- must wait for a file. Doesn't check whether the files arrive in time, because that depends on the machine.
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
run.InstallPacks()

local Heavy = { "^Screenplay/", "^Prefab/Model/", "^Fx/", "^Atlas/", "^Texture/", "^Prefabs/UI" }
local asked, late, playing = {}, {}, nil

local function NoteBlockingLoad(path)
  local key = GameAssetManager.TrimPathStringStatic(path)
  if playing and not asked[key] then
    for _, kind in ipairs(Heavy) do
      if key:find(kind) then table.insert(late, playing .. ": " .. key) end
    end
  end
  asked[key] = true
end
run.Before("GameAssetManager.ResourcesLoadInternal", function(_, _, path) NoteBlockingLoad(path) end)
run.Before("GameAssetManager.LoadSprites", function(_, path) NoteBlockingLoad(path) end)
run.Before("GameAssetManager.ResourcesLoadAsyncInternal", function(_, _, path) asked[GameAssetManager.TrimPathStringStatic(path)] = true end)

run.WaitForHome()
run.Until("Ansel's clips to be asked for", function() return asked["Animation/Ansel/sweep"] end)
local quests = QuestManager.Instance
Clock.SetTimeScale(4)
while quests:HasQuest() do
  local id = story.FindStartableQuest()
  if id then
    run.Until(id .. " to be asked for", function() return asked["Screenplay/" .. id] end)
    Player():AddStar(story.Quest(id).StarCount)
    playing = id
    quests:StartQuest(id)
    story.Watch(id, function() return not story.IsPlaying(id) end)
    playing = nil
  else
    Story.GrantPrizeAndStartNextDay()
  end
end
assert(#late == 0, "not preloaded:\n" .. table.concat(late, "\n"))
