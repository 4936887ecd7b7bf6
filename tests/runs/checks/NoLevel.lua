-- Who enters the level scene after the last level is led home again.
local run = require("tests.runs.lib.run")

run.Home()
run.Expect("Level Data == null")
GameLevelManager.UseForceTestLevel, GameLevelManager.ForceTestLevel = true, GameLevelManager.LevelCount + 1
ActivityUtil.TryOpenStartLevel()
run.Panel("PanelTips")
run.Back()
run.Calm()
Tessel.Construct.SceneSwitcher.Instance:SwitchScene("PuzzleGame")
run.Until("the level scene", function() return PuzzleGameMain.IsGamePlaying end)
assert(GameLevelManager.CurrentLevelString == "ALL_FINISHED")
run.Scene("ConstructGame")
assert(not PuzzleGameMain.IsGamePlaying)
