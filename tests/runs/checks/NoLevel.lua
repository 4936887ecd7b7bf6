-- Situations in which a level can't be played: the player has won the last one, the level can't be built, or it never
-- ends. The player must always get back to the home scene.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")

run.WaitForHome()
run.ExpectErrors("Level Data == null")
GameLevelManager.UseForceTestLevel, GameLevelManager.ForceTestLevel = true, GameLevelManager.LevelCount + 1
ActivityUtil.TryOpenStartLevel()
run.Expect(run.WaitForPanel("PanelTips").ui.Text_Content:Text(), Translate("UI_Level_NoMore"), "message")
run.Back()
run.WaitUntilReady()
Tessel.Construct.SceneSwitcher.Instance:SwitchScene("PuzzleGame")
run.Until("the level scene", function() return PuzzleGameMain.IsGamePlaying end)
assert(GameLevelManager.CurrentLevelString == "ALL_FINISHED")
run.WaitForScene("ConstructGame")
assert(not PuzzleGameMain.IsGamePlaying)

-- If a level fails while it is being built, the game returns to the home scene.
run.ExpectErrors("torn")
GameLevelManager.UseForceTestLevel = false
Override("PuzzleSceneInstance.InitLevel", function() error({ "torn" }) end)
Tessel.Construct.SceneSwitcher.Instance:SwitchScene("PuzzleGame")
run.Until("the broken level", function() return PuzzleGameMain.IsGamePlaying end)
run.WaitForScene("ConstructGame")
assert(not PuzzleGameMain.IsGamePlaying)

-- If the camera moves on many times, as in a level with many boards, the level must not count as stuck.
Override("PuzzleSceneInstance.InitLevel", nil)
level.Enter()
local board, view = PuzzleGameMain.PuzzleScene.CurrentBoard, GameMain.GamePuzzleScene
PuzzleGameMain.PuzzleScene:LockScene()
for _ = 1, 12 do
  view:StartMoveTo(board)
  run.Until("the camera to arrive", function() return not view:IsMoving() end)
end
Levels.Leave()
run.WaitForScene("ConstructGame")

-- The code at the end of a level throws an error, or the board does so in every frame. The player must still get back
-- to the home scene, and a won level must count.
AllowErrors("torn")
local function EndLevelWithFaulty(operation, isWon)
  run.ExpectErrors("The level does not go on")
  local before = Player().Info.Level
  level.Enter()
  Override(operation, function() error({ "torn" }) end)
  PuzzleGameMain.Instance.Level:EndGame(isWon)
  run.Until("the way home", function() return not PuzzleGameMain.IsGamePlaying end)
  run.WaitForScene("ConstructGame")
  Override(operation, nil)
  assert(Player().Info.Level == before + (isWon and 1 or 0))
end
EndLevelWithFaulty("GameMain.OpenLevelCompleteView", true)
EndLevelWithFaulty("GameMain.OpenRetryPanel", false)
EndLevelWithFaulty("PuzzleSceneInstance.Update", true)

-- A level in which one piece never stops moving can still be won or lost.
local function EnterLevelWithStuckPiece()
  run.ExpectErrors("The level does not go on")
  level.Enter()
  local scene = PuzzleGameMain.PuzzleScene
  scene.CurrentBoard:GetActiveNormalBlocks()[1].StayingNode:Lock()
  return scene
end
local before, scene = Player().Info.Level, EnterLevelWithStuckPiece()
for _, target in ipairs(scene:GetTargets()) do scene:NotifyTargetAdded(target.Type, -target.Count) end
run.Until("the last bonus", function() return UIManager.Instance:Find("PanelSkipLastBonus") end, 60)
run.ExpectErrors("The level does not go on") -- the bonus for the remaining moves is stuck, too, because the player doesn't skip it
run.Until("the win", function() return UIManager.Instance:Find("SuccessPanel") end, 60)
run.Press("Continue")
run.WaitForHome()
run.Expect(Player().Info.Level, before + 1, "level")
EnterLevelWithStuckPiece()
PuzzleGameMain.Instance:SetMoveStep(0)
run.Until("the offer of moves", function() return UIManager.Instance:Find("PanelMoreMoves") end, 60)
