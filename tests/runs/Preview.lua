-- Opens the preview of the characters, in which you can turn them and play their animations with props:
--   ./play --run tests/runs/Preview.lua
-- With "-- shots" the run operates the preview itself, and fails if it doesn't react.
local run = require("tests.runs.lib.run")

run.WaitForHome()
UIManager.Instance.ui.gameObject:SetActive(false)
for _, region in ipairs(FindAllExact(Region)) do region:Object():SetActive(false) end
Scenes.Load("Preview")
run.Until("the preview", function() return FindFirstExact(ModelPreviewEditor) end)

local function Tap(x, y) -- relative screen position, from the upper left corner
  run.Tap(Vector2(Display.Width() * x, Display.Height() * (1 - y)))
  run.Seconds(0.5)
end

if not require("tests.runs.lib.words").Shots then return run.LetHumanPlay() end
run.Seconds(1)
run.Shot("First")
Tap(1 / 12, 3 / 22)
run.Shot("Second")
local rows, people = ConfManager.Instance:LoadPersonBaseInfoSheet().DataArray, Tessel.Construct.PersonManager.Instance
local row = rows[2]
local person = people:AddPerson(row.PersonId)
run.Seconds(7) -- until the character has walked to its place
assert(person.IsVisible and person:GetTransform():Position().x == 0)

-- Shows the walking animation frame by frame. A press on the time bar must show the frame at that position.
Tap(11 / 12, 5 / 22)
local clip = person.CurrentAnimation
assert(clip == "zoulu", clip)
local keys = ConfManager.Instance:LoadAnimationKeyFrameSheet():GetAnimationKeyFrameDataList(row.DrawableId .. "_" .. clip)
assert(#keys > 0)
local function State() return person.drawableObject.PersonAnimator:GetCurrentAnimatorStateInfo(0) end
for _, key in ipairs(keys) do
  local frames = math.floor(State().length * 30) + 1
  Tap(1 / 3 + (key.FrameIndex + 0.3) / frames / 3, 1 - 50 / Display.Height())
  local shown = State().length * (State().time % 1) * 30
  assert(math.abs(shown - key.FrameIndex) < 0.01, ("frame %f, not %d"):format(shown, key.FrameIndex))
  run.Shot("Frame" .. key.FrameIndex)
end

Tap(1 / 12, 0.5 + 10 / Display.Height() + 3 / 22)
assert(person.CurrentLinkId ~= "")
run.Shot("Prop")
Tap(1 / 12, 0.5 + 10 / Display.Height() + 1 / 22)
assert(person.CurrentLinkId == "")

-- While the animation is paused, a newly chosen character must be visible, in its first frame.
Tap(1 / 12, 1 / 22)
run.Shot("Paused")
person = people:AddPerson(rows[1].PersonId)
assert(person.Alpha == 1 and State().time == 0)
