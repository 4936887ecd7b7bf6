-- Somebody who swaps, taps and uses tools whenever the board moves, while the agent plays on.
local hasty = { energy = 0 } -- he tires until the board has rested, or it might never rest

local bus = MarlowFramework.MarlowEventManager.instance
local random = math.random
local Tools = { "NormalHammer", "SuperHammer", "ExchangeGlove" }

local function Swap(from, to)
  if to then bus:Raise(ForceSwitchCommand(from.Index, to.Index)) end
end

function hasty.AnyCell(board) return board:GetBlock(random(0, #board.Blocks - 1)) end

-- As a tap on its button and one on the cell would. Gives the tool's name.
function hasty.UseTool(scene, cell)
  local powers, name = scene.PuzzleItemMag, Tools[random(#Tools)]
  local kind = PuzzlePowerType[name]
  if not cell:IsActiveSceneBlock() or not powers:TryPreparePower(scene.CurrentBoard, kind) then return name end
  powers:TryUsePuzzleItem(kind, cell)
  if kind == PuzzlePowerType.ExchangeGlove then
    Swap(cell, scene.CurrentBoard:GetBlock(cell.Coord.x + random(-1, 1), cell.Coord.y + random(-1, 1)))
    if powers.exchangeGloveStatus == ExchangeGloveStatus.OnChange then return name end -- the swap puts it away
    powers.exchangeGloveStatus = ExchangeGloveStatus.Idle
  end
  powers:RemoveMaskEffect()
  return name
end

local update
update = Override("PuzzleSceneInstance.Update", function(scene, deltaTime)
  update(scene, deltaTime)
  if hasty.energy == 0 or scene:IsSceneIdle() or not PuzzleGameMain.CanPlayerClick() or random(8) > 1 then return end
  hasty.energy = hasty.energy - 1
  local cell = hasty.AnyCell(scene.CurrentBoard)
  if random(6) == 1 then return hasty.UseTool(scene, cell) end
  local beside = cell:GetActiveNeighbours(false)
  Swap(cell, beside[random(0, #beside)] or cell) -- with itself: the double tap
end)

return hasty
