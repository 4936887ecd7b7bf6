-- Compares the home with its sheets: every facility must exist, and every style must have its sprites and its icon.
local run = require("tests.runs.lib.run")
run.InstallPacks()
run.WaitForHome()
run.Seconds(1)
run.Shot("Found")
local regions, control = RegionManager.Instance, ConstructManager.Instance.CameraCtrl
local rows, repairs = ConfManager.Instance:LoadFacilityBaseInfoSheet().DataArray, ConfManager.Instance:LoadRepairBaseInfoExSheet()

local function CheckStyle(facility, style)
  facility:SetDrawIndex(style.DecStyle)
  local drawings = facility:Object():FindAllInTree(SpriteDrawing)
  assert(#drawings > 0, style.DecId .. " draws nothing")
  for _, drawing in ipairs(drawings) do
    assert(drawing:Picture():Name():match("[^_]+$") == style.DecStyle, style.DecId .. " lacks a sprite")
  end
  assert(GameAssetManager.LoadSprite("Texture/RepairIcon/" .. style.IconPrefix .. style.DecStyle), style.DecId .. " lacks its icon")
end

for _, id in ipairs({ "Garden", "Livingroom" }) do regions:UnlockRegion(id) end
for choice, view in ipairs({ { -36.3, -5, 7.8 }, { -36.3, -13, 7.8 }, { -19, -3.5, 4 }, { -58, -6, 7.8 } }) do
  for _, row in ipairs(rows) do
    local facility = assert(regions:EnsureFacilityPrepared(row.FacilityId), row.FacilityId .. " does not exist")
    if row.RepairId ~= "" then
      facility:SetVisible(true) -- some facilities are only visible during a live event
      local styles = repairs:GetRepairBaseInfoExDataList(row.RepairId)
      CheckStyle(facility, styles[math.min(choice, #styles)])
    end
  end
  control:CameraZoom(view[3], true)
  run.Frames(2)
  control:CameraMoveTo(Vector3(view[1], view[2], 0), true)
  run.Frames(2)
  run.Shot("Style" .. choice)
end
