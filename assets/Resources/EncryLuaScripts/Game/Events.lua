-- Icons at home for the live events that compiled code gives none: entrance, event, and the panel that it opens.
for _, row in ipairs({
  { "Lanterns", "Act_MainThread", "PanelMainLineActivity" },
  { "Flowers", "Act_FlowerDecoration", "Flower/CSPFlowerMain" },
}) do
  local entrance, event, panel = table.unpack(row)
  ActivityEntranceManagerContainer.Instance:RegisterActivityEntrance(entrance, event, function()
    if UIManager.CanClickStatic() then UIManager.Instance:Open(panel) end
  end)
end
