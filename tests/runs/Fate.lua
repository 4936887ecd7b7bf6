-- Plays with all live events at once while things go wrong, such as clock changes or damaged records. See
-- lib/fate.lua.
--   ./play --offscreen --no-draw --data build/fate --run tests/runs/Fate.lua -- [SEED] [STROKES] [awake] [kill=SAVES]
--   STROKES  number of incidents; default 100
--   awake    includes events that are disabled in the released game
--   kill     for tests/runs/kills: the game is killed at one of the next SAVES saves, or up to 10 seconds later
-- Continues with the save in the data folder, if there is one. Prints each incident. Takes 15 seconds.
local words = require("tests.runs.lib.words").ReadArguments("SEED=1 STROKES=100 awake kill=")
if words.awake then require("tests.runs.lib.event").EnableUnreleased() end
require("tests.runs.lib.fate").Play(words.SEED, words.STROKES, words.kill)
print("the trouble is over")
