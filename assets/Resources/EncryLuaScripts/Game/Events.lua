-- Icons at home for the live events that compiled code gives none. Each opens its event's panel.
local Entrances = {
  Flowers = { event = "Act_FlowerDecoration", panel = "Flower/CSPFlowerMain" },
  Lanterns = { event = "Act_MainThread", panel = "PanelMainLineActivity" },
}

for entrance, its in pairs(Entrances) do
  ActivityEntranceManagerContainer.Instance:RegisterEntrance(entrance,
    function() return ActivityManager.Instance:IsActivityOpen(its.event) end,
    function()
      if UIManager.CanClickStatic() then UIManager.Instance:Open(its.panel) end
    end,
    function(label) ActivityUtil.ActCloseTimeWriteTmp(its.event, label) end)
end
