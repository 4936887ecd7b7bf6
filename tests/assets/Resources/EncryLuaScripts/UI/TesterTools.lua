-- Opens the debug windows, which players never see, and fills them with commands for testers.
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


-- Sets a font with Chinese characters, because most captions are Chinese. Objects that are copied from this one later
-- have the same font.
local function SetToolsFont(object)
  local font = Resources.Load(FontAsset, "Tools/Words")
  for _, label in ipairs(object:FindAllInTree(TextGraphic, In.WholeTree)) do label:SetFont(font) end
end

-- Switches in the game's settings. Each value is the name under which the testers' commands store the switch.
local Switches = { IsNetworkAvailable = "IsNetworkAvailable", EnableTutorial = "EnableTutorial", EnableLoadPatchAssets = "IsHotFixAvailable" }

-- Testers can store other values for these switches. If they have enabled this, the stored values replace those of the
-- build. Changes take effect at the next start.
local function LoadStoredSwitches()
  local stored, setting = GameSetting.GetGameConfig(), GameSetting.Instance
  if not stored.EnableUserSettingForGameSetting then return end
  for switch, name in pairs(Switches) do
    local key = TamberUtils.TamberPlayerPref.GetKeyName("", "GameConfig__" .. name, "TYPE_BOOL")
    if TamberUtils.EncryPlayerPrefs.HasKey(key) then setting[switch] = stored[name] end
  end
end

function TesterTools:Awake()
  -- Makes the canvas persistent (not destroyed with its scene) before the tools on it wake up. Otherwise each tool
  -- would make itself persistent, which would remove it from the canvas.
  self.object:Parent():KeepAcrossScenes()
  LoadStoredSwitches()
  SetToolsFont(self.object)
  Override("CheatManager.ShowWindow", function(_, name) self:ShowWindow(name) end)
  self.ui.LogButton:Get(Button).Clicked:Add(function() self.ui.Log:Get(Tessel.Lua.LuaBehaviour):GetLuaInstance():Toggle() end)
end

-- Waits until the player's data is loaded, because the windows create managers that need this data.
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
  SetToolsFont(panel)
  shown[name] = panel
  panel:Get(main and CheatPanelMain or CheatPanelMinor):InitWindow(name)
end

return TesterTools
