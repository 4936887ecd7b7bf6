-- Asks whether to keep the save on this device or the save on the server. The loading screen waits for the answer.
-- `data` has the server's save: UserName, Level, Chapter, Day, GoldNumber, StarNumber. IsAnothers: true if the save on
-- this device may belong to another player, so neither save is recommended. CanContinueAsGuest: true if the player can close
-- this panel without a choice. Then the player isn't signed in, and both saves are kept.
local ChooseProcess = Class(Panel)
ChooseProcess:SetBarVisibility("Out", "Out", "Out", "Out")

local function ServerSaveFields(data)
  local save = { UserName = "", Level = 1, Chapter = "", Day = 0, GoldNumber = 0, StarNumber = 0 }
  for key in pairs(save) do save[key] = data[key] or save[key] end
  return save
end

local function LocalSaveFields()
  local player, info = Player(), Player().Info
  return { UserName = info.UserName, Level = info.StoredLevel, Chapter = info.Chapter, Day = info.Day, GoldNumber = player.Gold, StarNumber = player.Star }
end

local function ChapterPageOf(save) return ConfManager.Instance:LoadChapterBaseInfoSheet():GetChapterPageNumber(save.Chapter) end

local function IsFurther(save, other)
  local steps = { { save.Level, other.Level }, { ChapterPageOf(save), ChapterPageOf(other) }, { save.Day, other.Day } }
  for _, step in ipairs(steps) do
    if step[1] ~= step[2] then return step[1] > step[2] end
  end
  return save.GoldNumber > other.GoldNumber
end

function ChooseProcess:OnEnterStart()
  self:ShowText(self.ui.Text_Title, "UI_Save_Title")
  local here, there = LocalSaveFields(), ServerSaveFields(self.data)
  local hasTwo = self.data.CanContinueAsGuest and here.Level > 1 -- at level 1 there is nothing on this device to keep
  self:ShowText(self.ui.Text_Question, hasTwo and "UI_Save_QuestionOfTwo" or "UI_Save_Question")
  local isFurther, advises = IsFurther(here, there), not self.data.IsAnothers
  self:Offer("Local", here, advises and isFurther, "ChooseLocalData")
  self:Offer("Server", there, advises and not isFurther, "ChooseWebData")
  self:SetShown(self.ui.Button_Close, self.data.CanContinueAsGuest)
end

-- Shows one of the two saves. The one with more progress has a green button.
function ChooseProcess:Offer(side, save, isAdvised, choice)
  local card, button = self.ui["Image_" .. side .. "Card"]:Object(), self.ui["Button_" .. side]
  local function Part(name) return card:Child(name):Get(Transform) end
  local place = Translate("UI_Save_" .. side)
  card:Child("_Place"):Get(RichText):SetReadsTags(false)
  self:Show(Part("_Place"), save.UserName == "" and place or place .. ": " .. save.UserName)
  self:ShowText(Part("_Level"), "UI_Save_Level", Levels.ShownNumber(save.Level))
  self:ShowText(Part("_Day"), "UI_Save_Day", math.max(ChapterPageOf(save), 1), save.Day + 1)
  self:Show(Part("_Gold"), save.GoldNumber)
  self:Show(Part("_Stars"), save.StarNumber)
  self:ShowText(button, "UI_Save_Choose")
  self:Paint(button, isAdvised and "ButtonGreen" or "ButtonBlue")
  self:Click(button, function()
    self:Close()
    GameDataManager[choice](GameDataManager.Instance)
  end)
end

-- Signs the player out if they can play on as a guest. Otherwise does nothing, because they must choose a save.
function ChooseProcess:OnBack()
  if not self.data.CanContinueAsGuest then return false end
  self:Close()
  GameDataManager.Instance:SignOutInsteadOfChoosing()
  return true
end

return ChooseProcess
