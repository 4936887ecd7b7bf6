-- Plays levels that tools/levels/invent has generated: Invented.lua -- FOLDER NUMBER...
-- Prints a line "FAULT …" for every defect. The checks after a defeat:
--   - No match is left to clear.
--   - There are still enough pieces for every target.
--   - Effects that are still running don't meet the last targets after the defeat.
-- In levels with an odd number, the player also swaps and uses tools while the board moves. Every tool must have an
-- effect.
local agent = require("tests.runs.lib.agent")
local hasty = require("tests.runs.lib.hasty")
local words = require("tests.runs.lib.words").ReadArguments("FOLDER ...")
local Place = "Tight" -- the generated levels are loaded instead of this level
local Aftermath = 120 -- for this many frames after the defeat, effects that are still running may meet the targets

-- Targets whose pieces are all on the boards from the start. No more of these pieces appear during a level.
local Fixed = { Nut = 1, DogRock = 1, PropBlocker = 1, DiscolorBall = 1, Paint = 1, MusicBox = 1, DropCollect = 1, Cake = 1 }
local Layers = { ClearIce = "Ice", Jelly = "Jelly", SpreadingIce = "SpreadingIce" }

local function Fault(...) print("FAULT " .. string.format(...)) end

-- Returns how many pieces and layers on the boards could still count for the target. Can be higher than the real
-- number.
local function CountLeft(scene, target)
  local kind, count = TargetToNodeTypeConfiguration.TargetToNodeType(GameTargetType[target]), 0
  for _, board in ipairs(scene.Boards) do
    for _, block in ipairs(board.Blocks) do
      local layer = Layers[target] and block.PuzzleStatuses:Find(PopableElementType[Layers[target]])
      if layer then count = count + layer:AsState().Life end
      if block.StayingNode and block.StayingNode.Type == kind then count = count + 1 end
    end
  end
  return count
end

-- False if no valid start position exists. Then pieces are missing from the beginning, and a defeat proves nothing.
local opens
local fill
-- Records in `opens` whether all boards had a valid start position.
fill = Override("InitNodes.GenerateNodes", function(...)
  local whole = fill(...)
  opens = opens and whole
  return whole
end)

local function JudgeDefeat(game, scene)
  if game.Level.TrueForWin or not opens then return end
  local faults, left = PuzzleBoardCheck.DescribeFaults(), game:GetTargetLeft()
  if faults ~= "" then Fault("at the defeat, with %s left:\n%s%s", left, faults, scene.CurrentBoard:ToString()) end
  for target, count in left:gmatch("(%w+),(%d+);") do
    if (Fixed[target] or Layers[target]) and CountLeft(scene, target) < tonumber(count) then Fault("of %s %s are needed:\n%s", target, count, scene.CurrentBoard:ToString()) end
  end
  for _ = 1, Aftermath do
    if game.State == GameState.GameOver then break end
    coroutine.yield()
  end
  if not game:GetTargetLeft():find(",[1-9]") then Fault("lost with %s left, and then all was met", left) end
end

-- Describes the content of every cell as a text. If a piece was replaced by an equal one, the text changes, too.
local function DescribeCells(scene)
  local things = {}
  local function AppendLayerStates(layers)
    for _, layer in ipairs(layers:Layers()) do
      local state = layer:AsState()
      things[#things + 1] = layer:Id() .. (state and "*" .. state.Life or "")
    end
  end
  for _, board in ipairs(scene.Boards) do
    for _, block in ipairs(board.Blocks) do
      local node = block.StayingNode
      -- Includes the colour (Value), because buckets change their colour.
      things[#things + 1] = node and ("%d*%d %s"):format(node:Id(), node.HitPoint, node.Value) or "-"
      AppendLayerStates(block.PuzzleStatuses)
      if node then AppendLayerStates(node.PuzzleStatuses) end
    end
  end
  return table.concat(things, " ")
end

local isPaid
local pay
pay = Override("Tessel.Construct.UserInfoManager.CostPower", function(...)
  isPaid = true
  return pay(...)
end)

local function UseToolAtRest(game, scene)
  local cell, before, drawn, still = hasty.AnyCell(scene.CurrentBoard), DescribeCells(scene), scene.CurrentBoard:ToString(), 0
  isPaid = false
  local tool = hasty.UseTool(scene, cell)
  while still < 10 and not game:IsGameEnd() do
    coroutine.yield()
    still = scene:IsSceneIdle() and PuzzleGameMain.CanPlayerClick() and still + 1 or 0
  end
  if isPaid and DescribeCells(scene) == before then Fault("%s at %d, %d did nothing:\n%s", tool, cell.Coord.x, cell.Coord.y, drawn) end
end

local function UseToolsAndTap(game, scene)
  hasty.energy = 0
  if math.random(3) == 1 then UseToolAtRest(game, scene) end
  hasty.energy = 10
end

agent.Begin({ strong = true })
for _, number in ipairs(words) do
  print("level " .. number)
  GameLevelManager.DefinedInGameMainLevelString = Place
  local text = Files.ReadText(("%s/%s.json"):format(words.FOLDER, number))
  GameLevelManager.Instance:GetLevelArrangeItem(0).LevelAsset = Template.ReadAsset(Json.Parse(text), number)
  opens = true
  local seed = tonumber(number)
  hasty.energy = 0
  local result = agent.Play({ level = Place, seed = seed, onRest = seed % 2 == 1 and UseToolsAndTap or nil, onEnd = JudgeDefeat })
  print(result.won and "won" or "lost", result.targetsLeft)
end
