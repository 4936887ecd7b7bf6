-- The agent plays every level of the main line once, through to its result, and the board is tested after every turn.
local agent = require("tests.runs.lib.agent")

agent.Begin({ check = true, soak = true })
assert(GameLevelManager.LevelCount > 0)
for level = 1, GameLevelManager.LevelCount do
  print("level " .. level)
  agent.Play({ level = level, seed = 1 })
end
