-- Fast forward: while the player can only watch, a tap speeds up game time. Nothing is skipped.
local Haste = {}

local Times = 3

local hurries = false

function Haste.Set(wanted)
  if wanted == hurries then return end
  hurries = wanted
  Clock.SetTimeScale(wanted and Times or 1)
end

return Haste
