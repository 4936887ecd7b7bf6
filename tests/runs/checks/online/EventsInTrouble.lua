-- Runs lib/fate.lua: all live events at once, while things go wrong.
require("tests.runs.lib.fate").Play(14, 15)
