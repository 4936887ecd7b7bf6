-- Live events and everything that can come between; lib/fate.lua tells what that is.
--   ./play --offscreen --no-draw --data build/fate --run tests/runs/Fate.lua -- [SEED] [STROKES] [kill=SAVES]
-- kill   asks tests/runs/kills to be killed, at one of the next so many saves or soon after it
-- It goes on from a save that it finds.
local saves = tonumber(table.concat(arg, " "):match("kill=(%d+)"))
require("tests.runs.lib.fate").Play(tonumber(arg[1]) or 1, tonumber(arg[2]) or 100, saves)
print("the trouble is over")
