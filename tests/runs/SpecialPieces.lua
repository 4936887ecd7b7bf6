-- Creates and triggers each special piece and each pair of them, and saves 12 screenshots of each. To show only some of
-- them, name them:
--   ./play --no-draw --run tests/runs/SpecialPieces.lua -- Area3 All+Cross
local run = require("tests.runs.lib.run")
local level = require("tests.runs.lib.level")
local words = require("tests.runs.lib.words").ReadArguments("...")

-- The pieces, and the seconds between two screenshots.
local cases = {
  { "H1", 0.06 }, { "V1", 0.06 }, { "Area3", 0.1 }, { "Cross", 0.16 }, { "All+Normal", 0.22 },
  { "H1+V1", 0.12 }, { "H1+Area3", 0.14 }, { "Area3+Area3", 0.16 }, { "Cross+H1", 0.2 }, { "Cross+Area3", 0.22 },
  { "Cross+Cross", 0.18 }, { "All+H1", 0.3 }, { "All+Area3", 0.3 }, { "All+Cross", 0.35 }, { "All+All", 0.3 },
}
-- The cells of the other pieces in a match. The last piece is swapped from above into cell (5, 5).
local matches = {
  Four = { { 3, 5 }, { 4, 5 }, { 6, 5 } }, Corner = { { 3, 5 }, { 4, 5 }, { 5, 4 }, { 5, 3 } },
  Five = { { 3, 5 }, { 4, 5 }, { 6, 5 }, { 7, 5 } }, Square = { { 4, 5 }, { 4, 4 }, { 5, 4 } },
}
for _, name in ipairs({ "Four", "Corner", "Five", "Square" }) do table.insert(cases, { name, 0.08 }) end
local SHOTS = 12

run.WaitForHome()
level.Open("SixColours")
local scene = PuzzleGameMain.PuzzleScene

-- Waits until the board is idle and the last effect has faded.
local function settle()
  level.WaitForMove()
  run.Seconds(0.5)
end

-- Puts a piece on a cell. Returns the cell's index.
local function put(kind, x, y, colour)
  local board = scene.CurrentBoard
  if kind ~= "Normal" or colour then
    local key = NodeKey(NodeType[kind], NodeValue[colour or "None"])
    key.Force = true
    board:GetBlock(x, y):ExecuteKey(key, true)
  end
  return board:CoordToIndex(FastVector2Int(x, y))
end

-- Prepares the board. Returns the two cells to swap.
local function prepare(name)
  if matches[name] then
    for x = 2, 8 do
      for y = 2, 7 do put("Normal", x, y, (x + y) % 2 == 0 and "Green" or "Purple") end
    end
    for _, cell in ipairs(matches[name]) do put("Normal", cell[1], cell[2], "Blue") end
    return put("Normal", 5, 6, "Blue"), put("Normal", 5, 5)
  end
  local first, second = name:match("(%w+)%+?(%w*)")
  local from = put(first, 5, 5)
  return from, second ~= "" and put(second, 6, 5) or from
end

local function captureSwap(name, gap)
  settle()
  local from, to = prepare(name)
  settle()
  MarlowFramework.MarlowEventManager.instance:Raise(ForceSwitchCommand(from, to))
  for shot = 1, SHOTS do
    run.Seconds(gap - 2.5 / 60) -- shorter than the gap, because the screenshot itself takes two frames
    run.Shot(("%s-%02d"):format(name, shot))
  end
end

for _, case in ipairs(cases) do
  if #words == 0 or (" " .. table.concat(words, " ") .. " "):find(" " .. case[1] .. " ", 1, true) then captureSwap(case[1], case[2]) end
end
settle()
run.PrintShotCount()
