-- What comes by itself waits until the player has done.
require("tests.runs.lib.turns").Play(1, 100)
