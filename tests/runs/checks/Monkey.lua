-- A new player's first minutes survive random input.
require("tests.runs.lib.monkey").Play(1, 12000)
