-- Swaps, taps and uses tools at random while the board moves. The built-in agent (the program that plays levels) makes
-- the normal moves at the same time.
local hasty = { energy = 0 } -- actions left before a pause; without pauses, the board might never become idle

local bus = MarlowFramework.MarlowEventManager.instance
local random = math.random
local Tools = { "NormalHammer", "SuperHammer", "ExchangeGlove" }

local function Swap(from, to)
  if to then bus:Raise(ForceSwitchCommand(from.Index, to.Index)) end
end

function hasty.AnyCell(board) return board:GetBlock(random(0, #board.Blocks - 1)) end

-- Uses a random tool, as a tap on its button and a tap on the cell would. Returns the tool's name.
function hasty.UseTool(scene, cell)
  local powers, name = scene.PuzzleItemMag, Tools[random(#Tools)]
  local kind = PuzzlePowerType[name]
  if not cell:IsActiveSceneBlock() or not powers:TryPreparePower(scene.CurrentBoard, kind) then return name end
  powers:TryUsePuzzleItem(kind, cell)
  if kind == PuzzlePowerType.ExchangeGlove then
    Swap(cell, scene.CurrentBoard:GetBlock(cell.Coord.x + random(-1, 1), cell.Coord.y + random(-1, 1)))
    -- The swap itself ends the use of the glove.
    if powers.exchangeGloveStatus == ExchangeGloveStatus.OnChange then return name end
    powers.exchangeGloveStatus = ExchangeGloveStatus.Idle
  end
  powers:RemoveMaskEffect()
  return name
end

local update
update = Override("PuzzleSceneInstance.Update", function(scene, deltaTime)
  update(scene, deltaTime)
  -- If the targets of a region are met during the glove's swap, the swap doesn't end the use of the glove. The game then
  -- ends it, but only if the glove was activated with its button. UseTool() doesn't press the button, so end it here.
  if scene:AreCurrentTargetsMet() then scene.PuzzleItemMag.exchangeGloveStatus = ExchangeGloveStatus.Idle end
  if hasty.energy == 0 or scene:IsSceneIdle() or not PuzzleGameMain.CanPlayerClick() or random(8) > 1 then return end
  hasty.energy = hasty.energy - 1
  local cell = hasty.AnyCell(scene.CurrentBoard)
  if random(6) == 1 then return hasty.UseTool(scene, cell) end
  local beside = cell:GetActiveNeighbours(false)
  Swap(cell, beside[random(0, #beside)] or cell) -- a swap with itself is a double tap
end)

return hasty
