-- Shows the scene of bench/game/Sprites.lua with LÖVE, a framework for 2D games, to compare the speed:
--   love bench/love ATLAS SPRITES FRAMES [lean]
local Atlas, Count, Frames, isLean, Size, Warm = arg[2], tonumber(arg[3]), tonumber(arg[4]), arg[5] == "lean", 12, 60

local atlas, picture, scale, Wide, High
local x, y, alongX, alongY = {}, {}, {}, {}
local frame, since = 0, nil

function love.load()
  local file = assert(io.open(Atlas, "rb"))
  atlas = love.graphics.newImage(love.filesystem.newFileData(file:read("*a"), "atlas.png"))
  file:close()
  picture, scale = love.graphics.newQuad(232, 4, 112, 112, atlas), Size / 112
  Wide, High = love.graphics.getDimensions()
  for at = 1, Count do
    x[at], y[at] = math.random() * Wide, math.random() * High
    alongX[at], alongY[at] = (math.random() - 0.5) * 15, (math.random() - 0.5) * 15
  end
end

function love.update()
  frame = frame + 1
  if frame == Warm then since = love.timer.getTime() end
  if frame == Frames then
    print(string.format("%.0f frames a second", (Frames - Warm) / (love.timer.getTime() - since)))
    love.event.quit()
  end
  for at = 1, Count do
    local toX, toY = x[at] + alongX[at], y[at] + alongY[at]
    if toX < 0 or toX > Wide then alongX[at] = -alongX[at] end
    if toY < 0 or toY > High then alongY[at] = -alongY[at] end
    x[at], y[at] = toX, toY
  end
end

local draw = love.graphics.draw -- a local variable is faster; Sprites.lua does the same
function love.draw()
  for at = 1, Count do draw(atlas, picture, x[at], y[at], 0, scale) end
end

-- The default loop of LÖVE sleeps for a millisecond after each frame. The loop below doesn't sleep, and only does what
-- the scene needs.
if isLean then
  function love.run()
    love.load()
    return function()
      love.event.pump()
      love.update()
      love.graphics.clear()
      love.draw()
      love.graphics.present()
      return frame >= Frames and 0 or nil
    end
  end
end
