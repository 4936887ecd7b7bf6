-- Shows the debug windows, which players never see, and fills them with what each room has for testers.
local TesterTools = Class()

local Fillers = {
  function() FetchVersionHelper.Instance:InitDebugTool() end,
  function() MailManager.Instance:InitDebugTool() end,
  function() RateManager.Instance:InitDebugTool() end,
  function() NotificationManager.Instance:InitDebugTool() end,
  function() DailyRewardManager.Instance:CheatTool() end,
  function() PackPushManager.Instance:InitPackDebugTool() end,
  function() CheatModule_FakeUser.AddTasks(CheatManager.Instance) end,
  function() CheatModule_PocketBuilding.Init(CheatManager.Instance) end,
}


-- Most captions are Chinese. Templates take their font along to all that is copied from them.
local function Dress(object)
  local font = Resources.Load(FontAsset, "Tools/Words")
  for _, label in ipairs(object:AllBelow(TextGraphic, In.WholeTree)) do label:SetFont(font) end
end

-- The build's switches, and what the commands store for them.
local Switches = { IsNetworkAvailable = "IsNetworkAvailable", EnableTutorial = "EnableTutorial", EnableLoadPatchAssets = "IsHotFixAvailable" }

-- What the commands have stored counts from the next start on, while the testers want it to. The rest stays as built.
local function TakeSwitches()
  local stored, setting = GameSetting.GetGameConfig(), GameSetting.Instance
  if not stored.EnableUserSettingForGameSetting then return end
  for switch, name in pairs(Switches) do
    local key = TamberUtils.TamberPlayerPref.GetKeyName("", "GameConfig__" .. name, "TYPE_BOOL")
    if TamberUtils.EncryPlayerPrefs.HasKey(key) then setting[switch] = stored[name] end
  end
end

function TesterTools:Awake()
  self.object:Parent():KeepAcrossScenes() -- before the tools wake, each of which would leave the canvas for it
  TakeSwitches()
  Dress(self.object)
  Override("CheatManager.ShowWindow", function(_, name) self:ShowWindow(name) end)
  self.ui.LogButton:Get(Button).Clicked:Add(function() self.ui.Log:Get(Tessel.Lua.LuaBehaviour):GetLuaInstance():Toggle() end)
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
