-- Live events and everything that can come between; lib/fate.lua tells what that is.
--   ./play --offscreen --no-draw --data build/fate --run tests/runs/Fate.lua -- [SEED] [STROKES]
require("tests.runs.lib.fate").Play(tonumber(arg[1]) or 1, tonumber(arg[2]) or 100)
