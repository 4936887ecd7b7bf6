-- All that comes by itself, against all that the player may be doing; lib/turns.lua tells what that is.
--   ./play --offscreen --no-draw --data build/turns --run tests/runs/Turns.lua -- [SEED] [PAIRS]
local words = require("tests.runs.lib.words").Read("SEED=1 PAIRS=1000")
require("tests.runs.lib.turns").Play(words.SEED, words.PAIRS)
