-- The game in English, for those who read no Persian. It is played as ever, and ends with its window:
--   ./play --run tests/runs/English.lua
require("tests.runs.lib.run").Speak("EN")
while true do coroutine.yield(Seconds(60)) end
