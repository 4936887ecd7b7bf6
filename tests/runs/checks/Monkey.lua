-- Runs lib/monkey.lua: random input, for a new player.
require("tests.runs.lib.monkey").Play(1, 12000)
