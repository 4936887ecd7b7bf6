-- Plays the game in English until the window is closed:
--   ./play --run tests/runs/English.lua
local hand = require("tests.runs.lib.hand")
hand.SetLanguage("EN")
hand.LetHumanPlay()
