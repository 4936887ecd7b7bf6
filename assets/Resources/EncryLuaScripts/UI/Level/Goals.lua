-- Fills the template "Level/Goals" with targets: { Sprite, Count }.
local Goals = {}

local Places, Width, Height = 6, 150, 160

local function Slot(goals, number) return goals:Object():Child("_" .. number) end

function Goals.SetCount(panel, goals, number, count, bumps)
  local slot = Slot(goals, number)
  if not slot then return end
  slot:Child("_Count"):SetActive(count > 0)
  slot:Child("_Done"):SetActive(count <= 0)
  if count > 0 then panel:Show(slot:Child("_Count"):Place(), count) end
  if bumps then slot:Child("_Icon"):Get(ClipPlayer):Play() end
end

-- In rows of so many, from the right, around the middle; they shrink to fit the width.
function Goals.Show(panel, goals, targets, columns, width)
  local count = math.min(#targets, Places)
  columns = math.max(math.min(columns, count), 1)
  local rows, scale = math.ceil(count / columns), math.min(1, width / (columns * Width))
  for number = 1, Places do
    local slot, target = Slot(goals, number), targets[number]
    slot:SetActive(target ~= nil)
    if target then
      local row, column = (number - 1) // columns, (number - 1) % columns
      local inRow = math.min(columns, count - row * columns)
      slot:Place():SetLocalPosition(Vector3(((inRow - 1) / 2 - column) * Width * scale, ((rows - 1) / 2 - row) * Height, 0))
      slot:Place():SetLocalScale(Vector3(scale, scale, 1))
      slot:Child("_Icon"):Get(Image):SetSprite(rawget(target, "Sprite"))
      Goals.SetCount(panel, goals, number, target.Count)
    end
  end
end

function Goals.ShowInRow(panel, goals, targets) Goals.Show(panel, goals, targets, Places, 780) end

return Goals
