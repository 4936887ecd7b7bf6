-- Shows the goals of a level on the template "Level/Goals". A goal is { Sprite, Count }.
local Goals = {}

local Places, Width, Height, Largest = 6, 150, 168, 1.2
local Lift = 21 -- moves each icon up, because its number hangs below it

local function Slot(goals, number) return goals:Object():Child("_" .. number) end

function Goals.SetCount(panel, goals, number, count, bumps)
  local slot = Slot(goals, number)
  if not slot then return end
  slot:Child("_Count"):SetActive(count > 0)
  slot:Child("_Done"):SetActive(count <= 0)
  if count > 0 then panel:Show(slot:Child("_Count"):GetTransform(), count) end
  if bumps then slot:Child("_Icon"):Get(ClipPlayer):Play() end
end

-- Shows the goals in centred rows of `columns` icons, scaled to fit. Returns the height of all rows together.
function Goals.Show(panel, goals, targets, columns, maxWidth, maxHeight)
  local count = math.min(#targets, Places)
  columns = math.max(math.min(columns, count), 1)
  local rows = math.max(math.ceil(count / columns), 1)
  local scale = math.min(Largest, maxWidth / (columns * Width), maxHeight / (rows * Height))
  for number = 1, Places do
    local slot, target = Slot(goals, number), targets[number]
    slot:SetActive(target ~= nil)
    if target then
      local row, column = (number - 1) // columns, (number - 1) % columns
      local inRow = math.min(columns, count - row * columns)
      slot:GetTransform():SetLocalPosition(Vector3((column - (inRow - 1) / 2) * Width * ReadingDirection(), ((rows - 1) / 2 - row) * Height + Lift, 0) * scale)
      slot:GetTransform():SetLocalScale(Vector3(scale, scale, 1))
      -- rawget, because target.Sprite would be the global class if the goal has no sprite
      slot:Child("_Icon"):Get(Image):SetSprite(rawget(target, "Sprite"))
      Goals.SetCount(panel, goals, number, target.Count)
    end
  end
  return rows * Height * scale
end

function Goals.ShowInRow(panel, goals, targets, maxHeight) Goals.Show(panel, goals, targets, Places, 760, maxHeight or Height) end

return Goals
