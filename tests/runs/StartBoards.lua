-- Photographs the start board of each level that is named, for the sheet of tools/levels/balance.
local agent = require("tests.runs.lib.agent")
local run = require("tests.runs.lib.run")

agent.Begin({ drawn = true })
for _, level in ipairs(require("tests.runs.lib.words").Read("...")) do
  local taken = false
  agent.Play({ level = level, seed = 1, onRest = function(game)
    if taken then return end
    taken = true
    run.Seconds(1)
    run.Shot(level)
    game.Level.LeftStep = 1 -- the rest of the play is of no interest
  end })
end
