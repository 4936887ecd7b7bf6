-- Plays levels by number or name with the first possible move, and prints the board before each move. Without
-- arguments, plays the first level.
--   ./play --no-draw --run tests/runs/checks/Level.lua -- 3 Generators
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local words = require("tests.runs.lib.words").ReadArguments("...")
local bus = MarlowFramework.MarlowEventManager.instance

local function playLevel(name)
  level.Open(name)
  local game, scene = PuzzleGameMain.Instance, PuzzleGameMain.PuzzleScene
  while level.WaitForMove() do
    local board = scene.CurrentBoard
    local move = PotentialPopGroup.GetPotentialSwitch(board)
    if move then
      print(("%d moves left for %s\n%s"):format(game.Level.LeftStep, game:GetTargetLeft(), board:ToString()))
      bus:Raise(ForceSwitchCommand(board:CoordToIndex(move.MatchPositionFrom), board:CoordToIndex(move.MatchPositionTo)))
    end
  end

  local won, movesLeft = game.Level.TrueForWin, game.Level.LeftStep
  run.Until("the result", function() return game.State == GameState.GameOver end)
  print(("level %s is %s with %d moves left"):format(name, won and "won" or "lost", movesLeft))
  level.Leave()
end

run.WaitForHome()
for _, name in ipairs(#words > 0 and words or { "1" }) do playLevel(name) end
