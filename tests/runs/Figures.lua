-- Saves sheets of pictures that show all characters in their poses, in "shots" of the data folder:
--   ./play --offscreen --no-draw --scene Stage --run tests/runs/Figures.lua
local run = require("tests.runs.lib.run")
local Drawable = Tessel.Construct.DrawableObject

local eye = SceneObject.Make("Eye")
eye:GetTransform():SetPosition(Vector3(0, 0, -10))
local camera = eye:Add("Camera")
camera:SetBackground(Colour(0.9, 0.8, 0.64, 1))

local shown = {}

local function figure(id, x, y, degree, clip, share, prop, bone)
  local body = Drawable.CreateObject(id)
  body.MyTransform:SetPosition(Vector3(x, y, 0))
  body:SetBodyDegreeTarget(degree, true)
  body:SetAnimatorParamFloat("Blend", 0.75)
  body:PlayAnimation(clip, false)
  body:UpdateFrame(share * body:GetAnimationData(clip).Duration)
  table.insert(shown, body.MyTransform:Object())
  if prop then
    local held = Resources.Load("SceneObject", "Prefab/Model/Props/" .. prop):Copy()
    held:Get("LinkObject"):SetLinkTarget(body:GetTransformFoot():Object():Child(bone or "link_R"):GetTransform())
    table.insert(shown, held)
  end
  return body
end

local function captureSheet(name, size, fill)
  camera:SetHalfHeight(size)
  fill()
  run.Frames(80)
  run.Shot(name)
  for _, object in ipairs(shown) do object:Destroy() end
  shown = {}
end

local cast = { "Ansel", "Wanda", "Rilla", "Fenn", "Bram", "Ansel_winter", "Dog", "bird" }

captureSheet("near", 4, function()
  for at, id in ipairs(cast) do
    for row, degree in ipairs({ 90, 40, 235 }) do figure(id, at * 1.75 - 7.9, 4 - row * 2.6, degree, "zhanli", 0) end
  end
end)

captureSheet("sides", 7.8, function()
  for at, id in ipairs(cast) do
    for side = 0, 7 do figure(id, side * 1.6 - 12.6 + (at - 1) % 2 * 14, 4.4 - (at - 1) // 2 * 3.6, side * 45, "zhanli", 0) end
  end
end)

captureSheet("strips", 7.8, function()
  local strips = { { "Ansel", "zoulu" }, { "Rilla", "paobu" }, { "Fenn", "youzhuan_blend" }, { "Wanda", "sit_down" },
    { "Ansel", "tixiangzizoulu", "box", "link_L" }, { "Ansel", "pick_up", "box", "link_L" }, { "Dog", "zoulu", "bone" },
    { "bird", "zoulu", "key" }, { "Wanda", "zoulu" } }
  for at, strip in ipairs(strips) do
    for frame = 0, 7 do
      figure(strip[1], frame * 1.6 - 12.6 + (at - 1) % 2 * 14, 5 - (at - 1) // 2 * 3, 25, strip[2], frame / 7.01, strip[3], strip[4])
    end
  end
  for step = 0, 7 do figure("Ansel", step * 1.6 + 1.4, -7, 60, "carry", 0, "box", "link_L"):SetAlphaTarget(1 - step / 8, true) end
end)

captureSheet("gestures", 5, function()
  local moves = { "jingtou_R", "talk", "nod", "shake", "shrug", "point", "think", "surprised", "laugh", "cheer", "clap", "sad", "cross",
    "hammer:hammer", "sweep:broom", "hold:photo", "read:letter", "drink:tea", "hand_over:letter", "sit_talk", "sit_drink:tea" }
  for at, move in ipairs(moves) do
    local clip, prop = move:match("([^:]+):?(.*)")
    figure(cast[(at - 1) % 5 + 1], (at - 1) % 9 * 1.9 - 7.6, 2 - (at - 1) // 9 * 3.2, 60, clip, 0.36, prop ~= "" and prop or nil)
  end
  for at, clip in ipairs({ "bark", "sniff", "sit", "sleep" }) do figure("Dog", at * 1.6 - 3.5, -4.4, 40, clip, 0.2) end
  figure("bird", 4.2, -4.4, 60, "sit", 0.2)
  Drawable.CreateObject("Cat").MyTransform:SetPosition(Vector3(5.2, -4.4, 0))
  local drone = Resources.Load("SceneObject", "Prefab/Model/Drone"):Copy()
  drone:GetTransform():SetPosition(Vector3(7.4, -3.6, 0))
  drone:GetTransform():SetLocalScale(Vector3(0.5, 0.5, 0.5))
end)
