-- While the agent plays, somebody swaps, taps and uses powers whenever the board moves, and now and then play goes on
-- from a save. The board is tested after every turn.
local agent = require("tests.runs.lib.agent")

local bus = MarlowFramework.MarlowEventManager.instance
local random = math.random

local function AnyCell(board) return board:GetBlock(random(0, #board.Blocks - 1)) end

local function Swap(from, to)
  if to then bus:Raise(ForceSwitchCommand(from.Index, to.Index)) end
end

-- As a tap on its button and one on the cell would.
local function UsePower(scene, cell)
  local powers, kind = scene.PuzzleItemMag, PuzzlePowerType[({ "NormalHammer", "SuperHammer", "ExchangeGlove" })[random(3)]]
  if not cell:IsActiveSceneBlock() or not powers:TryPreparePower(scene.CurrentBoard, kind) then return end
  powers:TryUsePuzzleItem(kind, cell)
  if kind == PuzzlePowerType.ExchangeGlove then
    Swap(cell, scene.CurrentBoard:GetBlock(cell.Coord.x + random(-1, 1), cell.Coord.y + random(-1, 1)))
    if powers.exchangeGloveStatus == ExchangeGloveStatus.OnChange then return end -- the swap puts it away
    powers.exchangeGloveStatus = ExchangeGloveStatus.Idle
  end
  powers:RemoveMaskEffect()
end

local energy = 0 -- he tires until the board has rested, or it might never rest

local update
update = Override("PuzzleSceneInstance.Update", function(scene, deltaTime)
  update(scene, deltaTime)
  if energy == 0 or scene:IsSceneIdle() or not PuzzleGameMain.CanPlayerClick() or random(8) > 1 then return end
  energy = energy - 1
  local cell = AnyCell(scene.CurrentBoard)
  if random(6) == 1 then return UsePower(scene, cell) end
  local beside = cell:GetActiveNeighbours(false)
  Swap(cell, beside[random(0, #beside)] or cell) -- with itself: the double tap
end)

local function OnRest(_, scene)
  energy = 20
  if random(4) == 1 then scene:ReloadScene(PuzzleDumpCollector.DumpFullInfo()) end
end

agent.Begin({ check = true })
for _, level in ipairs({ "Blockers", "Covers", "Generators", "Journey" }) do
  for seed = 1, 2 do
    print(("level %s seed %d"):format(level, seed))
    math.randomseed(seed)
    agent.Play({ level = level, seed = seed, moves = 40, onRest = OnRest })
  end
end
