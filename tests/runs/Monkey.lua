-- Random input, for a new player or on a save that Story.lua has left.
-- lib/monkey.lua tells what it does and when it fails.
--   ./play --offscreen --no-draw --data build/monkey --run tests/runs/Monkey.lua -- [SEED] [FRAMES] [offline]
-- tests/runs/monkeys lets many loose, all over the story.
for _, error in ipairs({ "these bytes are no", "OnRepSaveUserData", "]Login: FetchUserData" }) do AllowErrors(error) end -- he cuts the line
local words = require("tests.runs.lib.words").Read("SEED=1 FRAMES=100000 offline")
require("tests.runs.lib.monkey").Play(words.SEED, words.FRAMES, words.offline)
