-- Keeps the last lines of the log, and shows them over the game.
local TesterLog = Class()

local Kept = 120
local Marks = { [LogKind.Error] = "! ", [LogKind.Exception] = "! ", [LogKind.Warning] = "? " }

function TesterLog:Awake()
  self.lines = {}
  self.view, self.label = self.ui.Transform_TransView:Object(), self.ui.Text_Lines
  self.label:SetReadsTags(false)
  Log.SetMinimumKind(LogKind.Info)
  Log.Lines:Add(function(text, _, kind)
    table.insert(self.lines, (Marks[kind] or "") .. text:sub(1, 400))
    if #self.lines > Kept then table.remove(self.lines, 1) end
    self.stale = true
  end)
end

-- The game switches the log off when it has loaded, so switch it on again in every frame.
function TesterLog:Update()
  Log.Switch(true)
  if not self.stale or not self.view:Active() then return end
  self.stale = false
  self.label:SetText(table.concat(self.lines, "\n"))
end

function TesterLog:Toggle() self.view:SetActive(not self.view:Active()) end

return TesterLog
