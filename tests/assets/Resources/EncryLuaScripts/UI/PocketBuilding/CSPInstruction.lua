-- Panel that explains the tower event in three pictures.
local CSPInstruction = Class(Panel)

function CSPInstruction:OnEnterStart()
  local ui = self.ui
  self:ShowText(ui.Text_Title, "tower_title")
  for tip = 1, 3 do self:ShowText(ui["Text_Words" .. tip], "tower_tip" .. tip) end
end

return CSPInstruction
