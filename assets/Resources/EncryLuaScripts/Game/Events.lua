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

-- Who has set out can still look around when the road is closed.
ActivityEntranceManagerContainer.Instance:RegisterActivityEntrance("Trip", Trip.Id, function()
  if UIManager.CanClickStatic() then Trip.Visit() end
end, HawaiiTripManager.CanLookAround)
