-- The settings, and buttons for support, terms and privacy.
local PanelSettings = Class(Panel)

local Switches = {
  { name = "Music", field = "MusicVolume", on = 1, off = 0 },
  { name = "Sound", field = "SeVolume", on = 1, off = 0 },
  { name = "Notices", field = "IsNotificationOn", on = true, off = false },
}

local HeightInLevel = 530

local Pages = { Terms = "UserPolicyUrl", Privacy = "PrivacyPolicyUrl" }

local function IsOn(switch) return Player().Setting[switch.field] ~= switch.off end

function PanelSettings:OnEnterStart()
  self:ShowText(self.ui.Text_Title, "UI_Settings_Title")
  self:ShowText(self.ui.Text_Version, "UI_Settings_Version", GameVersion.InitFromUserData():ToString())
  self:ShowText(self.ui.Button_Help, "UI_Feedback_Title")
  self:Click(self.ui.Button_Help, function() UIManager.Instance:Open("PanelFeedback") end)
  for name, address in pairs(Pages) do
    self:ShowText(self.ui["Button_" .. name], "UI_Settings_" .. name)
    self:ClickDebounced(self.ui["Button_" .. name], function() Device.OpenUrl(GameSetting.GetGameConfig()[address]) end)
  end
  for _, switch in ipairs(Switches) do
    self:ShowText(self.ui["Button_" .. switch.name], "UI_Settings_" .. switch.name)
    self:ClickDebounced(self.ui["Button_" .. switch.name], function() self:Flip(switch) end)
    self:ShowSwitch(switch)
  end
  if PuzzleGameMain.IsGamePlaying then self:ShowOnlySoundSettings() end
end

-- During a level, shows only music and sound. The other settings are shown only in the home scene.
function PanelSettings:ShowOnlySoundSettings()
  self:SetShown(self.ui.Button_Notices, false)
  self:SetShown(self.ui.Transform_TransAtHome, false)
  local frame = self.object:Child("Frame"):Get(Rectangle)
  frame:SetSizeDelta(Vector2(frame:SizeDelta().x, HeightInLevel))
end

function PanelSettings:ShowSwitch(switch)
  local button = self.ui["Button_" .. switch.name]
  self:Paint(button, IsOn(switch) and "ButtonTeal" or "ButtonOff")
  button:Object():Child("_Off"):SetActive(not IsOn(switch))
end

function PanelSettings:Flip(switch)
  local audio = WwiseAudioManager.Instance
  if IsOn(switch) then Player().Setting[switch.field] = switch.off else Player().Setting[switch.field] = switch.on end
  Player():SaveData()
  audio:ToggleMusicAndSound()
  if switch.name == "Music" and IsOn(switch) then
    audio:TryToTurnOnAllMusicAndSound() -- starts the music again, because ToggleMusicAndSound can only stop it
    if PuzzleGameMain.IsGamePlaying then Levels.SelectMusic() end
  end
  self:ShowSwitch(switch)
end

return PanelSettings
