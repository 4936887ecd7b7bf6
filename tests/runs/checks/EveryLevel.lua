-- The built-in agent (the program that plays levels) plays every level of the story once, including the bonus for the
-- remaining moves. The board is checked for errors after every turn.
local agent = require("tests.runs.lib.agent")

agent.Begin({ check = true, soak = true })
assert(GameLevelManager.LevelCount > 0)
for level = 1, GameLevelManager.LevelCount do
  print("level " .. level)
  agent.Play({ level = level, seed = 1 })
end
