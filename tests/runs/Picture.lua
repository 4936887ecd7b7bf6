-- Everything that the picture is made of, on one screen:
--   ./play --run tests/runs/Picture.lua --frames 120 --shot shots/picture.png
local function sprite(path) return Resources.Load("Sprite", path) end

local eye = SceneObject.Make("Eye")
eye:Place():SetPosition(Vector3(0, 0, -10))
local camera = eye:Add("Camera")

local function canvas(name, order)
  local object = SceneObject.Make(name)
  object:Add("Canvas")
  object:Add("CanvasScaler")
  object:Add("PointerCaster")
  local sheet = object:Get("Canvas")
  sheet:SetSortingOrder(order)
  sheet:SetCamera(camera)
  return object
end

local function image(parent, name, path, x, y, width, height, mode)
  local object = SceneObject.Make(name, parent)
  local picture = object:Add("Image")
  picture:SetSprite(sprite(path))
  picture:SetMode(mode or 0)
  local area = object:Get("Rectangle")
  area:SetAnchoredPosition(Vector2(x, y))
  area:SetSizeDelta(Vector2(width, height))
  return object, picture
end

local function text(parent, words, x, y, size, colour)
  local object = SceneObject.Make("Text", parent)
  local label = object:Add("RichText")
  label:SetFontSize(size)
  label:SetWraps(false)
  label:SetTint(colour or Colour(1, 1, 1, 1))
  label:SetText(words)
  object:Get("Rectangle"):SetAnchoredPosition(Vector2(x, y))
  return label
end

SceneObject.Make("Events"):Add("EventSystem")
local back, front = canvas("Back", 0), canvas("Front", 10)
image(back, "Garden", "Pictures/Garden", 0, 0, 2400, 1080)

local panel = image(front, "Panel", "Pictures/Panels:Panel", 560, -40, 560, 760, 1)
image(front, "Ribbon", "Pictures/Panels:Ribbon", 560, 320, 460, 112, 1)
text(front, "سلام Sara، روز ۱۲", 560, 330, 44)

for frame = 1, 60 do coroutine.yield() end
