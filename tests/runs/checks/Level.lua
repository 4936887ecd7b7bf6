-- Plays levels by number or name with the first possible move, and prints the board whenever it comes to rest:
--   ./play --no-draw --run tests/runs/checks/Level.lua -- 3 Generators
-- Without words it plays the first level.
local run = require("tests.runs.lib.run")
local words = require("tests.runs.lib.words").Read("...")
local switcher = Tessel.Construct.SceneSwitcher.Instance
local bus = MarlowFramework.MarlowEventManager.instance

local function enter(level)
  GameLevelManager.UseForceTestLevel = tonumber(level) ~= nil
  if tonumber(level) then
    GameLevelManager.ForceTestLevel = tonumber(level)
  else
    GameLevelManager.Instance:SetLevelFromExtern(level, "", "", "")
  end
  switcher:SwitchScene("PuzzleGame")
  run.Until("the level", function() return PuzzleGameMain.IsGamePlaying end)
  assert(PuzzleGameMain.Instance.Level.Data, "there is no level " .. level)
  return PuzzleGameMain.Instance, PuzzleGameMain.PuzzleScene
end

local function play(level)
  local game, scene = enter(level)
  local function settle()
    local still = 0
    run.Until("the board to rest", function()
      still = (scene:IsSceneIdle() and scene:IsInIdle() and PuzzleGameMain.CanPlayerClick()) and still + 1 or 0
      return still > 3 or game:IsGameEnd()
    end)
    return not game:IsGameEnd()
  end

  while settle() do
    local board = scene.CurrentBoard
    local move = PotentialPopGroup.GetPotentialSwitch(board)
    if move then
      print(("%d moves left for %s\n%s"):format(game.Level.LeftStep, game:GetTargetLeft(), board:ToString()))
      bus:Raise(ForceSwitchCommand(board:CoordToIndex(move.MatchPositionFrom), board:CoordToIndex(move.MatchPositionTo)))
    end
  end

  local won, movesLeft = game.Level.TrueForWin, game.Level.LeftStep
  run.Until("the result", function() return game.State == GameState.GameOver end)
  print(("level %s is %s with %d moves left"):format(level, won and "won" or "lost", movesLeft))
  GameMain.Instance:LeaveScene()
  switcher:SwitchScene("ConstructGame")
  run.Home()
end

run.Home()
for _, level in ipairs(#words > 0 and words or { "1" }) do play(level) end
