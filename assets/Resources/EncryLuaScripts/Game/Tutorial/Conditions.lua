-- When a tutorial runs. A condition's arguments are self[1], self[2] and so on.
local Conditions = { Event = Class(), Level = Class(), Panel = Class(), Finished = Class(), Activity = Class(), Never = Class() }

-- Event(kind, …): any of them. It stands first in a list, for every pop asks it.
function Conditions.Event:CheckCondition(event)
  for _, kind in ipairs(self) do
    if event.TutorialEventType == TutorialEventEnum[kind] then return true end
  end
  return false
end

-- Level(n): of the main line.
function Conditions.Level:CheckCondition()
  return GameLevelManager.CurrentLevel == self[1] and GameLevelManager.LevelFromActivity == ""
end

-- Panel(name): it lies on top.
function Conditions.Panel:CheckCondition()
  local top = UIManager.Instance:Top()
  return top ~= nil and top.name == self[1]
end

-- Finished(id)
function Conditions.Finished:CheckCondition() return TutorialManager.IsTutorialFinished(self[1]) end

-- Activity(id): the event is about this live event.
function Conditions.Activity:CheckCondition(event) return event.ActivityId == self[1] end

-- Never(): for one that a screenplay starts.
function Conditions.Never:CheckCondition() return false end

return Conditions
