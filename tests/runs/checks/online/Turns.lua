-- Runs lib/turns.lua: panels that open by themselves must wait until the player has finished.
require("tests.runs.lib.turns").PlayRandomInterruptions(1, 100)
