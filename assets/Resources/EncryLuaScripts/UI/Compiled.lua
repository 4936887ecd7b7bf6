-- The script side of every panel that is written in C++.
local Compiled = Class(Panel)

-- It gets its words in its first frame, and a slow phone would show it without them before.
function Compiled:Awake() self.object:Get(Canvas):SetEnabled(false) end
function Compiled:Start() self.object:Get(Canvas):SetEnabled(self:IsOpen()) end

function Compiled:Close() self.object:Get(PopPanelPureCSBase):OnQuitPanel() end

function Compiled:OnBack()
  self.object:Get(PopPanelPureCSBase):UiOnBack()
  return true
end

return Compiled
