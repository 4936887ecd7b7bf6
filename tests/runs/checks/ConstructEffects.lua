-- Plays every set of construction effects in the home scene. Afterwards all facilities must be visible
-- and in their old places.
local run = require('tests.runs.lib.run')
run.InstallPacks()
run.WaitForHome()

local home, editor = RegionManager.Instance, ConstructFxEditor.Instance
local places, playing = {}, 0
assert(#editor.ConstructFxList > 0, "no effects were found")
for at = 1, #editor.ConstructFxList do
  local set = editor.ConstructFxList[at]
  local facility = home:EnsureFacilityPrepared((set.FxList[1].FacilityID:gsub("_item%d+$", "")))
  if facility then -- nil if the region's pack is missing
    facility:SetAsNew()
    places[facility] = facility.CenterWorldPos
    playing = playing + 1
    editor:ShowFx(set.Name, function() playing = playing - 1 end)
  end
end
run.Seconds(0.5)
run.Shot("Building")
run.Until("all sets to end", function() return playing == 0 end)
run.Seconds(1)

for facility, place in pairs(places) do
  assert(facility.IsVisible and facility.DrawObjAlpha == 1, facility.FacilityFullGUID .. " is not shown")
  assert((facility.CenterWorldPos - place):Length() < 0.001, facility.FacilityFullGUID .. " has moved")
end
run.Shot("Built")
