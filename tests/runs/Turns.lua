-- Combines everything that can open by itself in the home scene with everything that the player may be
-- doing then. See lib/turns.lua.
--   ./play --offscreen --no-draw --data build/turns --run tests/runs/Turns.lua -- [SEED] [PAIRS]
-- PAIRS is the number of combinations; default 1000. Prints each combination. Takes 3 minutes.
local words = require("tests.runs.lib.words").ReadArguments("SEED=1 PAIRS=1000")
require("tests.runs.lib.turns").PlayRandomInterruptions(words.SEED, words.PAIRS)
