-- Shows the debug windows, which players never see, and fills them with what each room has for testers.
local TesterTools = Class()

local Fillers = {
  function() FetchVersionHelper.Instance:InitDebugTool() end,
  function() MailManager.Instance:InitDebugTool() end,
  function() RateManager.Instance:InitDebugTool() end,
  function() NotificationManager.Instance:InitDebugTool() end,
  function() DailyRewardManager.Instance:CheatTool() end,
  function() PackPushManager.Instance:InitPackDebugTool() end,
}

function TesterTools:Awake()
  self.object:Parent():KeepAcrossScenes()
  Override("CheatManager.ShowWindow", function(_, name) self:ShowWindow(name) end)
end

-- Most captions are Chinese. Templates take their font along to all that is copied from them.
local function Dress(object)
  local font = Resources.Load(FontAsset, "Tools/Words")
  for _, label in ipairs(object:AllBelow(TextGraphic, In.WholeTree)) do label:SetFont(font) end
end

-- Not before the player's data are loaded: asking for a manager makes it.
function TesterTools:Fill()
  if self.filled or not ConstructManager.Instance:IsFinishLoading() then return end
  self.filled = true
  for _, fill in ipairs(Fillers) do Guarded(fill) end
end

function TesterTools:ShowWindow(name)
  self:Fill()
  local shown = CheatManager.Instance._windowPanelDict
  if shown[name] and not IsNull(shown[name]) then return end
  local main = name == CheatManager.MainWindowName
  local panel = GameAssetManager.LoadPrefab(main and CheatManager.MainPanelCheatPath or CheatManager.MinorPanelCheatPath):Copy(self.object)
  Dress(panel)
  shown[name] = panel
  panel:Get(main and CheatPanelMain or CheatPanelMinor):InitWindow(name)
end

return TesterTools
