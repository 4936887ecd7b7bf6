-- The conditions under which a tutorial starts. A condition's arguments are self[1], self[2] and so on.
local Conditions = { Event = Class(), Level = Class(), Panel = Class(), Finished = Class(), Activity = Class(), Never = Class() }

-- Event(kind, …): the event is of one of these kinds. Put this first in a list of conditions. The list is checked at
-- every event, for example whenever pieces explode, and the check stops at the first condition that isn't met.
function Conditions.Event:CheckCondition(event)
  for _, kind in ipairs(self) do
    if event.TutorialEventType == TutorialEventEnum[kind] then return true end
  end
  return false
end

-- Level(n): the player is in the normal level n, not in a level of a live event.
function Conditions.Level:CheckCondition()
  return GameLevelManager.CurrentLevel == self[1] and GameLevelManager.LevelFromActivity == ""
end

-- Panel(name): this panel is the topmost one.
function Conditions.Panel:CheckCondition()
  local top = UIManager.Instance:Top()
  return top ~= nil and top.name == self[1]
end

-- Finished(id): this tutorial is finished.
function Conditions.Finished:CheckCondition() return TutorialManager.IsTutorialFinished(self[1]) end

-- Activity(id): the tutorial event that is being handled belongs to this live event.
function Conditions.Activity:CheckCondition(event) return event.ActivityId == self[1] end

-- Never(): always false, for a tutorial that a screenplay starts.
function Conditions.Never:CheckCondition() return false end

return Conditions
