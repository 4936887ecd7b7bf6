-- The four bars of the UI of a scene: status, left, right and bottom. Each bar has its own canvas, which covers the
-- whole screen.
local Bars = Class()

local Seconds = 0.25
local Status = 1
local Kinds = {
  { wish = "RStatusBarStatus", x = 0, y = 220 },
  { wish = "RLeftBarStatus", x = -380, y = 0 },
  { wish = "RRightBarStatus", x = 320, y = 0 },
  { wish = "RBottomBarStatus", x = 0, y = -320 },
}

function Bars.New() return setmetatable({ bars = {}, hidden = {}, isFlying = {} }, Bars) end

function Bars:AddSlidingBar(number, object)
  local canvas = object:Get(Canvas)
  self.bars[number] = { kind = Kinds[number], area = object:Get(Rectangle), caster = object:Get(PointerCaster),
                        canvas = canvas, order = canvas:SortingOrder(), hiddenShare = 0, goal = 0 }
end

local function Place(bar, hiddenShare)
  bar.hiddenShare = hiddenShare
  if not IsNull(bar.area) then bar.area:SetAnchoredPosition(Vector2(bar.kind.x * hiddenShare * hiddenShare, bar.kind.y * hiddenShare * hiddenShare)) end
end

local function FindVisibilitySetting(panels, key)
  for at = #panels, 1, -1 do
    local wish = panels[at][key]
    if wish and wish ~= "UnCare" then return wish end
  end
end

-- If open panels have called SetBarVisibility for a bar, the topmost of them decides if the bar is visible. Otherwise the bar
-- is visible and takes touches, unless a screenplay or a lock hides it.
function Bars:UpdateVisibility(panels, orderAboveMask, skipAnimation)
  for number, bar in pairs(self.bars) do
    if not IsNull(bar.area) then
      local wish = FindVisibilitySetting(panels, bar.kind.wish)
      local held = self.appearanceLocked or self.screenplayBlocks or self.hidden[number]
      local isFlying = number == Status and next(self.isFlying)
      bar.goal = (wish == "Out" or (not wish and held and not isFlying)) and 1 or 0
      bar.canvas:SetSortingOrder(wish == "In" and orderAboveMask or bar.order)
      bar.caster:SetEnabled(bar.goal == 0 and not wish and not held)
      if skipAnimation then Place(bar, bar.goal) end
    end
  end
end

-- Returns true if any bar is hidden or is being hidden.
function Bars:IsAnyHidden()
  for _, bar in pairs(self.bars) do
    if bar.goal == 1 then return true end
  end
  return false
end

-- Moves the bars without tweens, because the end of a level stops all tweens.
function Bars:SlideBars(seconds)
  for _, bar in pairs(self.bars) do
    if bar.hiddenShare ~= bar.goal then Place(bar, MoveTowards(bar.hiddenShare, bar.goal, seconds / Seconds)) end
  end
end

return Bars
