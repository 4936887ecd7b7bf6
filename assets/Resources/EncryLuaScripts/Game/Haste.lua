-- Fast forward: while the player can only watch, a tap speeds up game time. Nothing is skipped.
local Haste = {}

local Times = 3

local hurries = false

function Haste.SetEnabled(enabled)
  if enabled == hurries then return end
  hurries = enabled
  Clock.SetTimeScale(enabled and Times or 1)
end

return Haste
