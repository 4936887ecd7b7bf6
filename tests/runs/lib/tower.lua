-- Wakes the tower event, which sleeps in this edition. Before the loading: require("tests.runs.lib.tower")
local create
create = Override("ActivityFactory.CreateActivity", function(id, data, needInit)
  if id ~= "Act_PocketBuilding" then return create(id, data, needInit) end
  local made = PocketBuildingActivity()
  made.ActivityId = id
  if needInit then made:Init(data) end
  return made
end)
