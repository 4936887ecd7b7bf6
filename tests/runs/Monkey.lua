-- Random input, for a new player or with the save in the data folder, for example one of Story.lua. lib/monkey.lua
-- describes the input and what counts as a failure.
--   ./play --offscreen --no-draw --data build/monkey --run tests/runs/Monkey.lua -- [SEED] [FRAMES] [offline]
-- Takes 30 seconds. tests/runs/monkeys plays many seeds, from saves of the whole story.

-- The run makes the network fail, which causes these errors.
for _, error in ipairs({ "these bytes are no", "OnRepSaveUserData", "]Login: FetchUserData" }) do AllowErrors(error) end
local words = require("tests.runs.lib.words").ReadArguments("SEED=1 FRAMES=100000 offline")
require("tests.runs.lib.monkey").Play(words.SEED, words.FRAMES, words.offline)
