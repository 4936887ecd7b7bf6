-- The game in English, for those who read no Persian. It is played as ever, and ends with its window:
--   ./play --run tests/runs/English.lua
local hand = require("tests.runs.lib.hand")
hand.Speak("EN")
hand.Leave()
