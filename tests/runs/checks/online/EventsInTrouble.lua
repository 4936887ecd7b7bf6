-- A short turn of a player among all live events, with trouble of every kind between.
require("tests.runs.lib.fate").Play(14, 15)
