-- Finds what an impatient player sees on the screen and would tap next: local eyes = require("tests.runs.lib.eyes")
local run = require("tests.runs.lib.run")
local story = require("tests.runs.lib.story")
local eyes = {}

local function IsSelfOrDescendantOf(object, above)
  while object and object ~= above do object = object:Parent() end
  return object ~= nil
end

local function IsFaded(object)
  while object do
    local group = object:Get(CanvasGroup)
    if group and group:Alpha() < 0.5 then return true end
    object = object:Parent()
  end
end

-- Returns true if no image covers the button at this point. Invisible controls that only take presses are ignored.
local function IsSeen(button, point)
  if IsFaded(button:Object()) then return false end
  for _, hit in ipairs(Pointers.Hits(point)) do
    local object = hit.graphic:Object()
    if IsSelfOrDescendantOf(object, button:Object()) then return true end
    if not (object:Get(ClickArea) or object:Get(RaycastEx)) then return false end
  end
  return false
end

local function ButtonNamed(name)
  for _, button in ipairs(UIManager.Instance.ui.gameObject:FindAllInTree(Button)) do
    if button:Object():Name() == name then
      local point = run.PointOf(button)
      if IsSeen(button, point) then return button, point end
    end
  end
end

-- ---- What the player wants to tap

local Ways = { "Collect", "Claim", "Continue", "Next", "Confirm", "Start", "Local", "Later", "Ok", "Apply", "Close" }

local function WantedButtonNames()
  local wishes, quests = {}, QuestManager.Instance
  for _, id in ipairs(quests.Data.QuestProcessing) do
    if not quests:IsMainTask(id) and Player():HasStar(story.Quest(id).StarCount) then table.insert(wishes, id) end
  end
  local hasWork = #wishes > 0 or quests:IsDayFinished() and not quests:IsLastDay()
  for _, way in ipairs(Ways) do table.insert(wishes, way) end
  table.insert(wishes, hasWork and "Quests" or "Play")
  return wishes
end

local Below = Vector2(Display.Width() / 2, Display.Height() * 0.15)

-- Returns what the player would tap next: its name, the point, a function that returns true if the tap had an effect,
-- and the button, if it is one.
function eyes.FindNextTap()
  for _, name in ipairs({ "LevelComplete", "PanelSkipLastBonus" }) do
    local notice = UIManager.Instance:Find(name)
    if notice then return name, Below, function() return notice.closing end end
  end
  local home = UIManager.Instance:Find("PanelConstruct")
  local bubble = home and home.blocks and home.bubbles[1]
  if bubble and not UIManager.Instance:Top() then return "talk" .. tostring(bubble) .. bubble.page, Below, function() return bubble.due == 0 or bubble ~= home.bubbles[1] end end
  if home and home.silence then return Clock.TimeScale() == 1 and "silence" or nil, Below, function() return Clock.TimeScale() > 1 or not home.silence end end
  for _, name in ipairs(WantedButtonNames()) do
    local button, point = ButtonNamed(name)
    if button then
      local isReached, top = false, UIManager.Instance:Top()
      button.Clicked:Add(function() isReached = true end)
      return name, point, function() return isReached or top and top.closing end, button
    end
  end
end

function eyes.ButtonAt(point)
  local hit = Pointers.Hits(point)[1]
  return hit and hit.graphic:Object():FindUpwards(Button)
end

return eyes
