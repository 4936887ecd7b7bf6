-- Random input, from the save that it finds; lib/monkey.lua tells what it does and when it fails.
--   ./play --offscreen --no-draw --data build/monkey --run tests/runs/Monkey.lua -- SEED FRAMES
require("tests.runs.lib.monkey").Play(tonumber(arg[1]) or 1, tonumber(arg[2]) or 100000)
