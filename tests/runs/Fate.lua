-- Live events and everything that can come between; lib/fate.lua tells what that is.
--   ./play --offscreen --no-draw --data build/fate --run tests/runs/Fate.lua -- [SEED] [STROKES] [awake] [kill=SAVES]
-- awake  with the events that sleep in this edition
-- kill   asks tests/runs/kills to be killed, at one of the next so many saves or soon after it
-- It goes on from a save that it finds.
local words = require("tests.runs.lib.words").Read("SEED=1 STROKES=100 awake kill=")
if words.awake then require("tests.runs.lib.event").WakeAll() end
require("tests.runs.lib.fate").Play(words.SEED, words.STROKES, words.kill)
print("the trouble is over")
