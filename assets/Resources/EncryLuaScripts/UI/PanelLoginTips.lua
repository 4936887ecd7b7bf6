-- A message from C++, which can be shown above everything else. Data: content, ShowMask.
local PanelLoginTips = Class(require("UI.PanelTips"))

function PanelLoginTips:InitWithData(data) self.NoNeedMask = not data.ShowMask end

return PanelLoginTips
