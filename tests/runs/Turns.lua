-- All that comes by itself, against all that the player may be doing; lib/turns.lua tells what that is.
--   ./play --offscreen --no-draw --data build/turns --run tests/runs/Turns.lua -- [SEED] [PAIRS]
require("tests.runs.lib.turns").Play(tonumber(arg[1]) or 1, tonumber(arg[2]) or 1000)
