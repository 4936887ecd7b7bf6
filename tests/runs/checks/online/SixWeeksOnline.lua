-- Runs lib/calendar.lua with the server's live events and those in the sheets.
require("tests.runs.lib.calendar").PlaySixWeeks()
