-- Without a server: the events of the sheets.
require("tests.runs.lib.calendar").Play()
