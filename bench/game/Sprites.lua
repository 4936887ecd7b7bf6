-- Frames a second with many sprites that a script moves. It needs a window, if only one that nobody sees, for offscreen
-- the frames move the clock:
--   xvfb-run -a -s "-screen 0 1280x720x24" ./play --offline --scene Stage --run bench/game/Sprites.lua -- SPRITES FRAMES
local words = require("tests.runs.lib.words").Read("Count=10000 Frames=600")
local Count, Frames, Warm = words.Count, words.Frames, 60
local Wide, High = 8.5, 4.7

Application.SetTargetFrameRate(100000) -- a window's pace would hold it back

local eye = SceneObject.Make("Eye")
eye:Place():SetPosition(Vector3(0, 0, -10))
eye:Add(Camera)

-- Uncompressed, as a game would keep what it draws so often.
local function Ball(size)
  local texture, radius = Texture.Create(size, size), size * 0.45
  for at = 0, size * size - 1 do
    local column, row = at % size, at // size
    local away = math.sqrt((column - size / 2) ^ 2 + (row - size / 2) ^ 2)
    local light = 1 - 0.6 * away / radius
    texture:SetPixel(column, row, Colour(light, light * 0.6, 0.3, math.max(math.min(radius - away, 1), 0)))
  end
  texture:Upload()
  return Sprite.Create(texture, Rect(0, 0, size, size), Vector2(0.5, 0.5))
end

math.randomseed(7)
local picture = Ball(112)
local places, x, y, alongX, alongY = {}, {}, {}, {}, {}
for at = 1, Count do
  local object = SceneObject.Make("Sprite")
  object:Add(SpriteDrawing):SetPicture(picture)
  places[at] = object:Place()
  places[at]:SetLocalScale(Vector3(0.3, 0.3, 1))
  x[at], y[at] = (math.random() * 2 - 1) * Wide, (math.random() * 2 - 1) * High
  alongX[at], alongY[at] = (math.random() - 0.5) * 0.2, (math.random() - 0.5) * 0.2
end

local since
for frame = 1, Frames do
  if frame == Warm then
    since = Clock.Real()
    print("begins")
  end
  for at = 1, Count do
    local toX, toY = x[at] + alongX[at], y[at] + alongY[at]
    if toX < -Wide or toX > Wide then alongX[at] = -alongX[at] end
    if toY < -High or toY > High then alongY[at] = -alongY[at] end
    x[at], y[at] = toX, toY
    places[at]:SetPosition(Vector3(toX, toY, 0))
  end
  coroutine.yield()
end
local each = (Clock.Real() - since) / (Frames - Warm)
print(string.format("%d sprites: %.0f frames a second, %.2f ms each", Count, 1 / each, each * 1000))
