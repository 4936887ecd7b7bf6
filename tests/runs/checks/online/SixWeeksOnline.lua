-- The server's events among those of the sheets.
require("tests.runs.lib.calendar").Play()
