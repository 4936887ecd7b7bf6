-- Measures the frames per second with many sprites that a script moves. Needs a window, which can be on a virtual
-- display. With --offscreen each frame would advance the clock by a fixed time, so nothing could be measured.
--   xvfb-run -a -s "-screen 0 1280x720x24" ./play --offline --scene Stage --run bench/game/Sprites.lua -- [SPRITES] [FRAMES] [PIXELS]
local words = require("tests.runs.lib.words").ReadArguments("Count=10000 Frames=600 Size=12")
local Count, Frames, Size, Warm = words.Count, words.Frames, words.Size, 60
local Wide, High = 8.5, 4.7

Application.SetTargetFrameRate(100000) -- otherwise the frame rate would be limited

local eye = SceneObject.Make("Eye")
eye:GetTransform():SetPosition(Vector3(0, 0, -10))
eye:Add(Camera)

math.randomseed(7)
local picture = Resources.Load(Sprite, "Pictures/Pieces:Red")
local scale = Size / picture:SizeInPixels().y * picture:PixelsPerUnit() * eye:Get(Camera):HalfHeight() * 2 / Display.Height()
local places, x, y, alongX, alongY = {}, {}, {}, {}, {}
for at = 1, Count do
  local object = SceneObject.Make("Sprite")
  object:Add(SpriteDrawing):SetPictureAndResetSize(picture)
  places[at] = object:GetTransform()
  places[at]:SetLocalScale(Vector3(scale, scale, 1))
  x[at], y[at] = (math.random() * 2 - 1) * Wide, (math.random() * 2 - 1) * High
  alongX[at], alongY[at] = (math.random() - 0.5) * 0.2, (math.random() - 0.5) * 0.2
end

local since, worked
local Vector3, Move = Vector3, Transform.SetPosition -- local variables are faster in the loop
for frame = 1, Frames do
  if frame == Warm then
    since, worked = Clock.Real(), os.clock()
    print("begins")
  end
  for at = 1, Count do
    local toX, toY = x[at] + alongX[at], y[at] + alongY[at]
    if toX < -Wide or toX > Wide then alongX[at] = -alongX[at] end
    if toY < -High or toY > High then alongY[at] = -alongY[at] end
    x[at], y[at] = toX, toY
    Move(places[at], Vector3(toX, toY, 0))
  end
  coroutine.yield()
end
local each, work = (Clock.Real() - since) / (Frames - Warm), (os.clock() - worked) / (Frames - Warm)
print(string.format("%d sprites: %.0f frames a second, %.2f ms each; %.2f ms of all processors", Count, 1 / each, each * 1000, work * 1000))
