-- While he can only watch, a tap lets game time run faster: all of it is still seen.
local Haste = {}

local Times = 3

local hurries = false

function Haste.Set(wanted)
  if wanted == hurries then return end
  hurries = wanted
  Clock.SetTimeScale(wanted and Times or 1)
end

return Haste
