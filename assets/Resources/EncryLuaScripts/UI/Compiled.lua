-- The script class of all panels that are written in C++.
local Compiled = Class(Panel)

-- Hides the panel until its first frame, which sets the texts. On a slow phone it would appear without them.
function Compiled:Awake() self.object:Get(Canvas):SetEnabled(false) end
function Compiled:Start() self.object:Get(Canvas):SetEnabled(self:IsOpen()) end

function Compiled:Close() self.object:Get(PopPanelPureCSBase):OnQuitPanel() end

-- Lets the C++ class of the panel handle the back key.
function Compiled:OnBack()
  self.object:Get(PopPanelPureCSBase):UiOnBack()
  return true
end

return Compiled
