-- Hits all blockers and covers until they are gone, and saves screenshots of each hit. The arguments
-- are names of levels:
--   ./play --no-draw --run tests/runs/Elements.lua -- Blockers Covers
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local words = require("tests.runs.lib.words").ReadArguments("...")
local ROUNDS = 5

local function hitAll(board)
  for index = 0, board.Width * board.Height - 1 do
    local block = board:GetBlock(index)
    local node = block:IsSceneBlock() and not block:IsJigsawBoardBlock() and block.StayingNode
    local covered = #block.PuzzleStatuses:Layers() > 1 or (node and #node.PuzzleStatuses:Layers() > 1)
    local joined = node and node:IsSubNode() and (block.Coord.x + block.Coord.y) % 2 + block.Coord.y % 2 > 0
    if node and not joined and (covered or node.Type ~= NodeType.Normal) then PuzzlePopGroupSelf.CreateAndPop(node, false) end
  end
end

run.WaitForHome()
for _, name in ipairs(#words > 0 and words or { "Blockers", "Covers" }) do
  level.Open(name)
  level.WaitForMove()
  local board = PuzzleGameMain.PuzzleScene.CurrentBoard
  for round = 1, ROUNDS do
    run.Seconds(round == 1 and 3 or 1.5)
    run.Shot(("%s-%d-0"):format(name, round))
    hitAll(board)
    for shot = 1, 3 do
      run.Seconds(0.16 * shot)
      run.Shot(("%s-%d-%d"):format(name, round, shot))
    end
  end
  level.Leave()
end
run.PrintShotCount()
