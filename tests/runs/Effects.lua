-- The sample effects over the garden; the pops, begun one after the other, show how one goes on:
--   ./play --scene Stage --run tests/runs/Effects.lua --shot shots/effects.png
local function template(path) return Resources.Load("SceneObject", path) end

local eye = SceneObject.Make("Eye")
eye:Place():SetPosition(Vector3(0, 0, -10))
eye:Add("Camera")

local garden = SceneObject.Make("Garden"):Add("SpriteDrawing")
garden:SetPicture(Resources.Load("Sprite", "Pictures/Garden"))
garden:SetSortingOrder(-10)
garden:Place():SetLocalScale(Vector3(1.25, 1.25, 1))

template("Effects/Lights"):Copy()
template("Effects/Confetti"):Copy()
for frame = 1, 45 do coroutine.yield() end

local pop = template("Effects/Pop")
for place = 0, 8 do
  pop:CopyAt(Vector3(place * 1.9 - 7.6, 1, 0))
  for frame = 1, 5 do coroutine.yield() end
end
