-- A word of the program, over whatever is shown: content, and ShowMask.
local PanelLoginTips = Class(require("UI.PanelTips"))

function PanelLoginTips:InitWithData(data) self.NoNeedMask = not data.ShowMask end

return PanelLoginTips
