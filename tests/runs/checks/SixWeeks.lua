-- Runs lib/calendar.lua offline, so only with the live events in the sheets.
require("tests.runs.lib.calendar").PlaySixWeeks()
