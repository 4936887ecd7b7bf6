-- The scene of bench/game/Sprites.lua in LÖVE: love bench/love ATLAS SPRITES FRAMES
local Atlas, Count, Frames, Size, Warm = arg[2], tonumber(arg[3]), tonumber(arg[4]), 12, 60

function love.run()
  local file = assert(io.open(Atlas, "rb"))
  local atlas = love.graphics.newImage(love.filesystem.newFileData(file:read("*a"), "atlas.png"))
  file:close()
  local picture, scale = love.graphics.newQuad(232, 4, 112, 112, atlas), Size / 112
  local Wide, High = love.graphics.getDimensions()

  local x, y, alongX, alongY = {}, {}, {}, {}
  for at = 1, Count do
    x[at], y[at] = math.random() * Wide, math.random() * High
    alongX[at], alongY[at] = (math.random() - 0.5) * 15, (math.random() - 0.5) * 15
  end

  local frame, since = 0, nil
  return function()
    frame = frame + 1
    if frame == Warm then since = love.timer.getTime() end
    love.event.pump()
    love.graphics.clear()
    for at = 1, Count do
      local toX, toY = x[at] + alongX[at], y[at] + alongY[at]
      if toX < 0 or toX > Wide then alongX[at] = -alongX[at] end
      if toY < 0 or toY > High then alongY[at] = -alongY[at] end
      x[at], y[at] = toX, toY
      love.graphics.draw(atlas, picture, toX, toY, 0, scale)
    end
    love.graphics.present()
    if frame < Frames then return end
    print(string.format("%.0f frames a second", (Frames - Warm) / (love.timer.getTime() - since)))
    return 0
  end
end
