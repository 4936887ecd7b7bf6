-- Who enters the level scene after the last level, or with a level that cannot be built, is led home again.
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

-- One that breaks while it is built.
run.Expect("torn")
GameLevelManager.UseForceTestLevel = false
Override("PuzzleSceneInstance.InitLevel", function() error("torn") end)
Tessel.Construct.SceneSwitcher.Instance:SwitchScene("PuzzleGame")
run.Until("the broken level", function() return PuzzleGameMain.IsGamePlaying end)
run.Scene("ConstructGame")
assert(not PuzzleGameMain.IsGamePlaying)
