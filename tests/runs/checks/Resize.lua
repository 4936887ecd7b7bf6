-- A window changes its shape in the middle of a level: board and bars stay whole and apart, and pieces find their icons.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")

run.Home()
Player().Info.Level = 37 -- as wide as a board can be
level.Enter()
local ui, board = run.Node().ui, PuzzleGameMain.PuzzleScene.CurrentBoard
local backdrop = GameMain.Instance:Object():Child("Backdrop"):Place()
for _, width in ipairs({ 960, 1728, 1152, 1280 }) do -- the second is the widest that a window gives
  Display.SetSize(width, 720, 0)
  for _ = 1, 2 do Canvas.FitAll() end -- the next frame would ask the real window
  local first, last = level.PointOf(1, 1).x, level.PointOf(board.Width - 2, 1).x
  local half = (last - first) / (board.Width - 3) / 2
  local edges = { 0, run.PointOf(ui.Image_Level, 0).x, run.PointOf(ui.Image_Level, 1).x, first - half, last + half,
                  run.PointOf(ui.Button_Hammer, 0).x, run.PointOf(ui.Button_Hammer, 1).x, width }
  for at = 2, #edges do assert(edges[at - 1] <= edges[at], table.concat(edges, " ")) end
  assert(run.PointOf(backdrop, 0).x <= 0 and run.PointOf(backdrop, 1).x >= width, "the backdrop leaves strips")
  local _, icon = GameMain.Instance:GetTargetPosition(PuzzleGameMain.PuzzleScene:GetTargets()[1].Type)
  assert(icon == LevelInspectorManager.TargetPosition(0))
end
