-- While the built-in agent (the program that plays levels) plays, random swaps, taps and tools disturb the moving
-- board, and sometimes the level is reloaded from a saved state. The board is checked for errors after every turn.
local agent = require("tests.runs.lib.agent")
local hasty = require("tests.runs.lib.hasty")

local function OnRest(_, scene)
  hasty.energy = 20
  if math.random(4) == 1 then scene:ReloadScene(PuzzleDumpCollector.DumpFullInfo()) end
end

agent.Begin({ check = true })
for _, level in ipairs({ "Blockers", "Covers", "Generators", "Journey" }) do
  for seed = 1, 2 do
    print(("level %s seed %d"):format(level, seed))
    agent.Play({ level = level, seed = seed, moves = 40, onRest = OnRest })
  end
end
