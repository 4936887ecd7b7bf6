-- For scripts that play levels by pointer: local level = require("tests.runs.lib.level")
local run = require("tests.runs.lib.run")

local level = {}

function level.PointOf(x, y)
  local point = UIManager.Instance.ui.gameObject:Get(Canvas):Viewer():WorldToScreen(
    PuzzleGameMain.PuzzleScene.CurrentBoard:GetBlock(x, y).SceneBlock:Place():Position())
  return Vector2(point.x, point.y)
end

-- Until the board waits for the player. False when the level has ended instead.
function level.Settle()
  local game, scene, still = PuzzleGameMain.Instance, PuzzleGameMain.PuzzleScene, 0
  run.Until("the board to rest", function()
    local masked = LevelInspectorManager.Instance.clickMask:Active() or not UIManager.CanClickStatic()
    still = scene:IsSceneIdle() and scene:IsInIdle() and PuzzleGameMain.CanPlayerClick() and not masked and still + 1 or 0
    return still > 3 or game:IsGameEnd()
  end)
  return not game:IsGameEnd()
end

-- On the open panel "StartLevel". Returns when the level's scene shows.
function level.Start()
  local before = PuzzleGameMain.Instance
  run.Press("Start")
  run.Until("the level", function() return PuzzleGameMain.Instance and PuzzleGameMain.Instance ~= before end)
  run.Scene("PuzzleGame")
end

-- The first possible one.
function level.Move()
  local move = PotentialPopGroup.GetPotentialSwitch(PuzzleGameMain.PuzzleScene.CurrentBoard)
  if not move then return run.Seconds(1) end
  local from, to = move.MatchPositionFrom, move.MatchPositionTo
  run.Drag(level.PointOf(from.x, from.y), level.PointOf(to.x, to.y))
  run.Seconds(0.5)
end

function level.PlayToEnd()
  while level.Settle() do level.Move() end
  return PuzzleGameMain.Instance.Level.TrueForWin
end

return level
