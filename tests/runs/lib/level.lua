-- For scripts that play levels by touch: local level = require("tests.runs.lib.level")
local run = require("tests.runs.lib.run")

local level = {}

function level.PointOf(x, y)
  local point = UIManager.Instance.ui.gameObject:Get(Canvas):OutermostCamera():WorldToScreen(
    PuzzleGameMain.PuzzleScene.CurrentBoard:GetBlock(x, y).SceneBlock:GetTransform():Position())
  return Vector2(point.x, point.y)
end

local function IsStill()
  if not LevelInspectorManager.Instance then return false end -- nil after a restart of the game
  local scene = PuzzleGameMain.PuzzleScene
  local masked = LevelInspectorManager.Instance.clickMask:Active() or not UIManager.CanClickStatic()
  return scene:IsSceneIdle() and scene:IsInIdle() and PuzzleGameMain.CanPlayerClick() and not masked
end

-- Returns true if the player can make a move now. Checks four frames in a row, because a collectible stops for a
-- moment at its exit.
function level.IsWaitingForMove()
  for _ = 1, 4 do
    if not PuzzleGameMain.IsGamePlaying or PuzzleGameMain.Instance:IsGameEnd() or not IsStill() then return false end
    run.Frames()
  end
  return true
end

-- Waits until the player can make a move. Returns false if the level has ended.
function level.WaitForMove()
  local game = PuzzleGameMain.Instance
  run.Until("the board to stop moving", function() return level.IsWaitingForMove() or game:IsGameEnd() end)
  return not game:IsGameEnd()
end

-- Starts the level of the open panel "StartLevel". Returns when the level's scene is shown.
function level.Start()
  local before = PuzzleGameMain.Instance
  run.Press("Start")
  run.Until("the level", function() return PuzzleGameMain.Instance and PuzzleGameMain.Instance ~= before end)
  run.WaitForScene("PuzzleGame")
end

-- Taps "Play" and starts the level. Returns when the player can make a move.
function level.Enter()
  run.Press("Play")
  run.WaitForPanel("StartLevel")
  level.Start()
  level.WaitForMove()
end

-- Opens any level by its number or name, from the home scene. Returns when the level has started.
function level.Open(name)
  local number = tonumber(name)
  GameLevelManager.UseForceTestLevel = number ~= nil
  if number then
    GameLevelManager.ForceTestLevel = number
  else
    GameLevelManager.Instance:SetLevelFromExtern(name, "", "", "")
  end
  Tessel.Construct.SceneSwitcher.Instance:SwitchScene("PuzzleGame")
  run.Until("the level", function() return PuzzleGameMain.IsGamePlaying end)
  assert(PuzzleGameMain.Instance.Level.Data, "unknown level " .. name)
end

-- Leaves the level for the home scene, without a result panel.
function level.Leave()
  GameMain.Instance:LeaveScene()
  Tessel.Construct.SceneSwitcher.Instance:SwitchScene("ConstructGame")
  run.WaitForHome()
end

local function MakeMove(move)
  if not move then return run.Seconds(1) end
  local from, to = move.MatchPositionFrom, move.MatchPositionTo
  if from.x == to.x and from.y == to.y then
    for _ = 1, 2 do run.Tap(level.PointOf(from.x, from.y)) end
  else
    run.Drag(level.PointOf(from.x, from.y), level.PointOf(to.x, to.y))
  end
  run.Seconds(0.5)
end

-- Makes the first possible move.
function level.Move() MakeMove(PotentialPopGroup.GetPotentialSwitch(PuzzleGameMain.PuzzleScene.CurrentBoard)) end

-- Makes the move that the built-in agent (the program that plays levels) would choose.
function level.MakeBestMove()
  local board = PuzzleGameMain.PuzzleScene.CurrentBoard
  MakeMove(PotentialPopGroup.GetHighScoreSwitch(board) or PotentialPopGroup.GetItemSwitch(board))
end

function level.PlayToEnd()
  while level.WaitForMove() do level.Move() end
  return PuzzleGameMain.Instance.Level.TrueForWin
end

-- Plays until the level is won and the "SuccessPanel" is open. The player gets enough moves to win.
function level.PlayToWin()
  PuzzleGameMain.Instance:SetMoveStep(300) -- many moves, because the first possible move is rarely the best
  assert(level.PlayToEnd())
  PuzzleGameMain.Instance:SetMoveStep(1) -- so that the bonus for remaining moves is short
  run.Until("the bonus to end", function() return UIManager.Instance:Find("SuccessPanel") end, 90)
end

-- Wins the level immediately. Returns the open "SuccessPanel".
function level.Win()
  local game = PuzzleGameMain.Instance
  if not game:IsGameEnd() then game.Level:EndGame(true) end
  run.Until("the win", function() return UIManager.Instance:Find("SuccessPanel") end, 90)
  return run.WaitForPanel("SuccessPanel")
end

-- Plays and wins the next level. Starts and ends in the home scene.
function level.WinNextLevel()
  level.Enter()
  level.Win()
  run.Press("Continue")
  run.WaitForHome()
end

-- Wins the level immediately, and skips the bonus for the remaining moves.
function level.WinAndSkip()
  PuzzleGameMain.Instance.Level:EndGame(true)
  run.WaitForPanel("PanelSkipLastBonus")
  run.Seconds(1.5)
  run.Press("Skip")
end

-- Loses the level: makes a move, runs out of moves and doesn't buy more.
function level.Lose()
  level.Move()
  level.WaitForMove()
  PuzzleGameMain.Instance:SetMoveStep(0)
  run.WaitForPanel("PanelMoreMoves")
  run.Press("Close")
end

return level
