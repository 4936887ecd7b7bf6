-- For scripts that play levels by pointer: local level = require("tests.runs.lib.level")
local run = require("tests.runs.lib.run")

local level = {}

function level.PointOf(x, y)
  local point = UIManager.Instance.ui.gameObject:Get(Canvas):Viewer():WorldToScreen(
    PuzzleGameMain.PuzzleScene.CurrentBoard:GetBlock(x, y).SceneBlock:Place():Position())
  return Vector2(point.x, point.y)
end

local function IsStill()
  if not LevelInspectorManager.Instance then return false end -- a restart has taken it
  local scene = PuzzleGameMain.PuzzleScene
  local masked = LevelInspectorManager.Instance.clickMask:Active() or not UIManager.CanClickStatic()
  return scene:IsSceneIdle() and scene:IsInIdle() and PuzzleGameMain.CanPlayerClick() and not masked
end

-- Whether a move can be made now. It takes some frames to tell, for a collectible rests a moment on its exit.
function level.Waits()
  for _ = 1, 4 do
    if not PuzzleGameMain.IsGamePlaying or PuzzleGameMain.Instance:IsGameEnd() or not IsStill() then return false end
    run.Frames()
  end
  return true
end

-- Until the board waits for the player. False when the level has ended instead.
function level.Settle()
  local game = PuzzleGameMain.Instance
  run.Until("the board to rest", function() return level.Waits() or game:IsGameEnd() end)
  return not game:IsGameEnd()
end

-- On the open panel "StartLevel". Returns when the level's scene shows.
function level.Start()
  local before = PuzzleGameMain.Instance
  run.Press("Start")
  run.Until("the level", function() return PuzzleGameMain.Instance and PuzzleGameMain.Instance ~= before end)
  run.Scene("PuzzleGame")
end

-- By the button "Play" of the screen, until the board waits for the player.
function level.Enter()
  run.Press("Play")
  run.Panel("StartLevel")
  level.Start()
  level.Settle()
end

-- Any level by its number or name, from home. Returns when its scene shows.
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
  assert(PuzzleGameMain.Instance.Level.Data, "there is no level " .. name)
end

-- Without a result's panel.
function level.Leave()
  GameMain.Instance:LeaveScene()
  Tessel.Construct.SceneSwitcher.Instance:SwitchScene("ConstructGame")
  run.Home()
end

local function Make(move)
  if not move then return run.Seconds(1) end
  local from, to = move.MatchPositionFrom, move.MatchPositionTo
  if from.x == to.x and from.y == to.y then
    for _ = 1, 2 do run.Tap(level.PointOf(from.x, from.y)) end
  else
    run.Drag(level.PointOf(from.x, from.y), level.PointOf(to.x, to.y))
  end
  run.Seconds(0.5)
end

-- The first possible one.
function level.Move() Make(PotentialPopGroup.GetPotentialSwitch(PuzzleGameMain.PuzzleScene.CurrentBoard)) end

-- The one that the agent would make.
function level.BestMove()
  local board = PuzzleGameMain.PuzzleScene.CurrentBoard
  Make(PotentialPopGroup.GetHighScoreSwitch(board) or PotentialPopGroup.GetItemSwitch(board))
end

function level.PlayToEnd()
  while level.Settle() do level.Move() end
  return PuzzleGameMain.Instance.Level.TrueForWin
end

-- With moves to spare, up to the open "SuccessPanel".
function level.PlayToWin()
  PuzzleGameMain.Instance:SetMoveStep(300) -- the first possible one is seldom the best
  assert(level.PlayToEnd())
  PuzzleGameMain.Instance:SetMoveStep(1) -- each that is left becomes a piece of the last bonus
  run.Until("the bonus to end", function() return UIManager.Instance:Find("SuccessPanel") end, 90)
end

-- At once, up to the open "SuccessPanel".
function level.Win()
  local game = PuzzleGameMain.Instance
  if not game:IsGameEnd() then game.Level:EndGame(true) end
  run.Until("the win", function() return UIManager.Instance:Find("SuccessPanel") end, 90)
  return run.Panel("SuccessPanel")
end

-- The next level from home to home.
function level.WinOne()
  level.Enter()
  level.Win()
  run.Press("Continue")
  run.Home()
end

-- At once, and past the last bonus by a press.
function level.WinAndSkip()
  PuzzleGameMain.Instance.Level:EndGame(true)
  run.Panel("PanelSkipLastBonus")
  run.Seconds(1.5)
  run.Press("Skip")
end

-- After a move, and without buying more of them.
function level.Lose()
  level.Move()
  level.Settle()
  PuzzleGameMain.Instance:SetMoveStep(0)
  run.Panel("PanelMoreMoves")
  run.Press("Close")
end

return level
