-- The wind in a level shows in which direction the pieces fall. In this level, pieces in all rows fall to the right, so
-- all gusts must begin at the left side of the board.
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")

run.WaitForHome()
local gusts = {}
run.Before("GamePuzzleEffect.PlayEffect", function(effect, _, place)
  if effect == "FX_Wind_Animation" then table.insert(gusts, place) end
end)
level.Open(31)
run.Until("the wind", function() return #gusts > 0 end)
local firstCell = PuzzleGameMain.PuzzleScene.CurrentBoard:GetBlock(1, 1).SceneBlock:GetTransform():Position()
for _, place in ipairs(gusts) do assert(place.x < firstCell.x - 0.5, "a gust does not begin at the left side") end
run.Seconds(1)
run.Shot("Wind")
