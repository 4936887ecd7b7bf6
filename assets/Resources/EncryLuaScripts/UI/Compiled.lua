-- The script side of every panel that is written in C++.
local Compiled = Class(Panel)

function Compiled:Close() self.object:Get(PopPanelPureCSBase):OnQuitPanel() end

return Compiled
