-- Everything that can be heard, one after another over the music:
--   ./play --run tests/runs/Sounds.lua
local events = {
  "Play_UI_buttonClickNormal", "Play_UI_panelIn", "Play_UI_panelOut", "Play_UI_goldFly", "Play_UI_starFly",
  "Play_Stingers_Match3", "Play_SFX_elementMatch", "Play_SFX_elementMatch2", "Play_SFX_elementMatch3",
  "Play_SFX_elementMatch4", "Play_SFX_elementMatch5", "Play_SFX_elementMatch6", "Play_SFX_elementMatch7",
  "Play_SFX_elementMatch8", "Play_SFX_elementNoMatch", "Play_SFX_elementFall", "Play_SFX_generalCollect",
  "Play_SFX_woodenBox", "Play_SFX_rocketExplosion", "Play_SFX_bombExplosion", "Play_Stingers_winLevel",
  "Play_Stingers_loseLevel" }

local function wait(frames) for frame = 1, frames do coroutine.yield() end end

sound.AddBaseFolder(Paths.Streaming() .. "/LocalWwisePacks")
for _, package in ipairs { "Main", "Match" } do assert(sound.LoadPackage(package) == 1) end
for _, bank in ipairs { "Global", "Main", "Match" } do sound.LoadBank(bank) end

local speaker = SceneObject.Make("Speaker")
for _, music in ipairs { "Play_Main_BGM", "Play_Match_BGM_Container" } do
  sound.Post("Stop_Music", speaker)
  sound.Post(music, speaker)
  wait(300)
end
for _, event in ipairs(events) do
  print(event)
  sound.Post(event, speaker)
  wait(60)
end
