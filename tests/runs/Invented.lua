-- Plays levels that tools/levels/invent has made, greedily: Invented.lua -- FOLDER NUMBER...
-- A lost one must have no ready match left, no target that was met, and no target that can no longer be met. In those with
-- an odd number somebody swaps while the board moves, and uses tools, each of which must do something.
local agent = require("tests.runs.lib.agent")
local hasty = require("tests.runs.lib.hasty")
local words = require("tests.runs.lib.words").Read("FOLDER ...")
local Place = "Tight" -- whose entry they borrow
local Aftermath = 120 -- frames in which what was under way would still count

-- What no refill brings, and nothing in these levels makes.
local Fixed = { Nut = 1, DogRock = 1, PropBlocker = 1, DiscolorBall = 1, Paint = 1, MusicBox = 1, DropCollect = 1, Cake = 1 }
local Layers = { ClearIce = "Ice", Jelly = "Jelly", SpreadingIce = "SpreadingIce" }

local function Fault(...) print("FAULT " .. string.format(...)) end

-- At least as many as still count.
local function Standing(scene, target)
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

-- Where no opening move fits, the balls that were drawn are missing from the start.
local opens
local fill
fill = Override("InitNodes.GenerateNodes", function(...)
  local whole = fill(...)
  opens = opens and whole
  return whole
end)

local function JudgeDefeat(game, scene)
  if game.Level.TrueForWin or not opens then return end
  local faults, left = PuzzleBoardCheck.Faults(), game:GetTargetLeft()
  if faults ~= "" then Fault("at the defeat, with %s left:\n%s%s", left, faults, scene.CurrentBoard:ToString()) end
  for target, count in left:gmatch("(%w+),(%d+);") do
    if (Fixed[target] or Layers[target]) and Standing(scene, target) < tonumber(count) then Fault("of %s %s are needed:\n%s", target, count, scene.CurrentBoard:ToString()) end
  end
  for _ = 1, Aftermath do
    if game.State == GameState.GameOver then break end
    coroutine.yield()
  end
  if not game:GetTargetLeft():find(",[1-9]") then Fault("lost with %s left, and then all was met", left) end
end

-- What stands and lies in each cell. A piece that has come since is another.
local function Picture(scene)
  local things = {}
  local function Add(layers)
    for _, layer in ipairs(layers:Layers()) do
      local state = layer:AsState()
      things[#things + 1] = layer:Id() .. (state and "*" .. state.Life or "")
    end
  end
  for _, board in ipairs(scene.Boards) do
    for _, block in ipairs(board.Blocks) do
      local node = block.StayingNode
      things[#things + 1] = node and ("%d*%d %s"):format(node:Id(), node.HitPoint, node.Value) or "-" -- a bucket takes a colour
      Add(block.PuzzleStatuses)
      if node then Add(node.PuzzleStatuses) end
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
  local cell, before, drawn, still = hasty.AnyCell(scene.CurrentBoard), Picture(scene), scene.CurrentBoard:ToString(), 0
  isPaid = false
  local tool = hasty.UseTool(scene, cell)
  while still < 10 and not game:IsGameEnd() do
    coroutine.yield()
    still = scene:IsSceneIdle() and PuzzleGameMain.CanPlayerClick() and still + 1 or 0
  end
  if isPaid and Picture(scene) == before then Fault("%s at %d, %d did nothing:\n%s", tool, cell.Coord.x, cell.Coord.y, drawn) end
end

local function BeHasty(game, scene)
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
  local result = agent.Play({ level = Place, seed = seed, onRest = seed % 2 == 1 and BeHasty or nil, onEnd = JudgeDefeat })
  print(result.won and "won" or "lost", result.targetsLeft)
end
