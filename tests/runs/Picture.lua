-- Shows everything that the renderer can draw on one screen: texts, lists, sprites, particles, skeleton animations:
--   ./play --scene Stage --run tests/runs/Picture.lua --shot shots/picture.png
local parts = require("tests.runs.lib.canvas")
local function sprite(path) return Resources.Load(Sprite, path) end

local eye = SceneObject.Make("Eye")
eye:GetTransform():SetPosition(Vector3(0, 0, -10))
local camera = eye:Add(Camera)
SceneObject.Make("Events"):Add(EventSystem)

local function canvas(name, order)
  local object = SceneObject.Make(name)
  object:Add(Canvas):SetSortingOrder(order)
  object:Add(CanvasScaler)
  object:Add(PointerCaster)
  object:Get(Canvas):SetCamera(camera)
  return object
end

local place, image = parts.Place, parts.Image

local function text(parent, words, x, y, size, colour, preset)
  local object = SceneObject.Make("Text", parent)
  local label = object:Add(RichText)
  label:SetFontSize(size)
  label:SetWraps(false)
  label:SetText(words)
  if colour then label:SetTint(colour) end
  if preset then label:SetSharedMaterial(preset) end
  label:SetTakesPointer(false)
  place(object, x, y)
  return label
end

local brown, plum = Colour(0.42, 0.24, 0.12, 1), Colour(0.30, 0.08, 0.24, 1)

-- Returns a copy of the font's material, with a dark outline and a soft shadow.
local function outlinedMaterial(name, line, width)
  local preset = Resources.Load(FontAsset, "Fonts/Usual"):MaterialOf():Copy()
  preset:SetName(name)
  preset:SetColour(Params.Of("_OutlineColor"), line)
  preset:SetFloat(Params.Of("_OutlineWidth"), width)
  preset:SetFloat(Params.Of("_FaceDilate"), width / 2) -- makes the letters wider, so the outline doesn't cover them
  preset:SetColour(Params.Of("_UnderlayColor"), Colour(0.1, 0.03, 0.15, 0.55))
  preset:SetFloat(Params.Of("_UnderlayOffsetY"), -0.45)
  preset:SetFloat(Params.Of("_UnderlaySoftness"), 0.35)
  return preset
end

-- Plays a particle effect at a position, with the given sorting order.
local function effect(path, position, order)
  local shown = Resources.Load(SceneObject, path):CopyAt(position)
  shown:Get(ParticleSystem):Play(true)
  for _, drawing in ipairs(shown:FindAllInTree(ParticleDrawing)) do drawing:SetSortingOrder(order) end
end

local back, front = canvas("Back", 0), canvas("Front", 10)
image(back, "Pictures/Garden", 0, 0)

-- A headline in Persian that also contains a number and a Latin name.
local title = outlinedMaterial("Headline", plum, 0.46)
text(back, "سلام Sara، روز ۱۲ خانه‌ات!", 0, 440, 92, Colour(1, 0.95, 0.72, 1), title)

-- A scrolling list with a button in each row.
local panel = image(front, "Pictures/Panels:Panel", 560, -70, 620, 800, 1)
place(image(panel, "Pictures/Panels:Ribbon", 0, 385, 500, 112, 1), 0, 385)
text(panel, "کارهای امروز", 0, 394, 46, nil, outlinedMaterial("Ribbon", plum, 0.4))
local view = SceneObject.Make("View", panel)
view:Add(ClickArea)
view:Add(RectangleMask)
place(view, 0, -30, 520, 640)
local list = SceneObject.Make("List", view)
list:Add(Rectangle):SetPivot(Vector2(0.5, 1))
place(list, 0, 320, 520, 640)
list:Add(ColumnLayout):SetSpacing(14)
list:Add(SizeFitter):SetFit(false, true)
view:Add(ScrollView):SetContent(list:Get(Rectangle))

local tasks = { { "رنگ کردن دیوار", "Heart" }, { "کاشتن گل سرخ", "Petal" }, { "تعمیر پنجره", "Home" }, { "خرید مبل تازه", "Gift" },
  { "شستن فرش", "Star" }, { "روشن کردن چراغ", "Light" }, { "باز کردن نامه", "Coin" } }
local icons = { "Pictures/Pieces:Red", "Pictures/Pieces:Purple", "Pictures/Pieces:Blue", "Pictures/Panels:Gift", "Pictures/Pieces:Yellow",
  "Pictures/Pieces:Orange", "Pictures/Panels:Coin" }
local done = 0
local counter
for index, task in ipairs(tasks) do
  local row = image(list, "Pictures/Panels:Row", 0, 0, 500, 116, 1)
  image(row, icons[index], 190, 2, 78, 78)
  local label = text(row, task[1], 35, 2, 34, brown)
  label:SetAlignment(Vector2(1, 0.5))
  place(label:Object(), 20, 2, 240, 60)
  local button = image(row, "Pictures/Panels:ButtonGreen", -172, 2, 118, 84, 1)
  image(button, "Pictures/Panels:Tick", 0, 6, 58, 58)
  button:Add(Button).Clicked:Add(function()
    done = done + 1
    effect("Puzzle/PortalSparks", button:GetTransform():Position(), 20)
    counter:SetText("انجام شد: " .. done)
  end)
end

-- The counter at the upper left shows how many buttons were pressed.
local chip = image(front, "Pictures/Panels:Chip", -720, 440, 330, 76, 1)
image(chip, "Pictures/Panels:Star", 140, 2, 84, 84)
counter = text(chip, "انجام شد: 0", -18, 0, 36)

-- Nine pieces hop along a path, one after another.
local names = { "Red", "Orange", "Yellow", "Green", "Blue", "Purple", "Bomb", "Rainbow", "Plane" }
local board = SceneObject.Make("Board")
for row = 0, 2 do
  for column = 0, 2 do
    local cell = SceneObject.Make("Cell", board)
    cell:Add(SpriteDrawing):SetPictureAndResetSize(sprite((row + column) % 2 == 0 and "Pictures/Pieces:CellDark" or "Pictures/Pieces:CellLight"))
    cell:Get(SpriteDrawing):SetSortingOrder(1)
    cell:GetTransform():SetPosition(Vector3(-5.2 + column * 1.04, -1.1 + row * 1.04, 0))
  end
end
for index, name in ipairs(names) do
  local piece = SceneObject.Make(name, board)
  local drawing = piece:Add(SpriteDrawing)
  drawing:SetPictureAndResetSize(sprite("Pictures/Pieces:" .. name))
  drawing:SetSortingOrder(2)
  local column, row = (index - 1) % 3, (index - 1) // 3
  local home = Vector3(-5.2 + column * 1.04, -1.1 + row * 1.04, 0)
  piece:GetTransform():SetPosition(home)
  local hop = Sequence()
  hop:Pause(0.12 * index)
  hop:Append(tweens.FollowPath(piece, { Vector3(home.x - 0.5, home.y + 1.6, 0), Vector3(home.x, home.y + 2.2, 0), home }, 0.9))
  hop:Pause(1.6 - 0.12 * index)
  hop:Repeated(-1)
end

local cat = SceneObject.Make("Cat", back)
local figure = cat:Add(SkeletonImage)
figure:SetData(Resources.Load(SkeletonData, "Skeletons/Cat"))
figure:Initialise(true)
figure:Play("idle", true)
cat:Get(Rectangle):SetPivot(Vector2(0.5, 0))
place(cat, -150, -400, 190, 230)
cat:Add(Button).Clicked:Add(function()
  figure:Play("wave", false)
  figure:Queue("idle", true)
end)

-- A sprite with a sorting order between the two canvases: in front of the garden, behind the panel.
local between = SceneObject.Make("Between")
between:Add(SpriteDrawing):SetPictureAndResetSize(sprite("Pictures/Pieces:RocketHorizontal"))
between:Get(SpriteDrawing):SetSortingOrder(5)
between:GetTransform():SetPosition(Vector3(2.35, 3.1, 0))

local function wait(frames) for frame = 1, frames do coroutine.yield() end end
-- `x`, `y`: a point relative to the object.
local function finger(kind, object, x, y)
  local point = camera:WorldToScreen(object:GetTransform():PointToWorld(Vector3(x or 0, y or 0, 0)))
  Pointers.Feed(RawPointer(kind, Vector2(point.x, point.y)))
  wait(1)
end
local function tap(object, x, y)
  finger(RawPointer.Kind.Press, object, x, y)
  wait(2)
  finger(RawPointer.Kind.Release, object, x, y)
end

-- Plays an effect with lights, then scrolls the list, taps the cat and ticks a checkbox.
effect("Effects/Lights", Vector3(0, -3, 0), 3)
wait(100)
finger(RawPointer.Kind.Press, view, 60, -120)
for way = 0, 12 do finger(RawPointer.Kind.Move, view, 60, -120 + way * 18) end
finger(RawPointer.Kind.Release, view, 60, 96)
wait(20)
tap(cat, 0, 100)
wait(26)
tap(list:Child(3):Child(2))
wait(9)
require("tests.runs.lib.run").LetHumanPlay()
