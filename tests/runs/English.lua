-- The game in English, for those who read no Persian. It is played as ever, and ends with its window:
--   ./play --run tests/runs/English.lua
local run = require("tests.runs.lib.run")
run.WithTutorial = true
run.Speak("EN")
run.LeaveToTheHand()
