-- Saves a screenshot of the start board of each named level. tools/levels/balance combines them
-- on a sheet.
local agent = require("tests.runs.lib.agent")
local run = require("tests.runs.lib.run")

agent.Begin({ drawn = true })
for _, level in ipairs(require("tests.runs.lib.words").ReadArguments("...")) do
  local taken = false
  agent.Play({ level = level, seed = 1, onRest = function(game)
    if taken then return end
    taken = true
    run.Seconds(1)
    run.Shot(level)
    game.Level.LeftStep = 1 -- ends the play soon, because only the start board is needed
  end })
end
