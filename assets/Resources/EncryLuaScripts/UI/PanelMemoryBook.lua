-- The album: grandmother's photograph, and a page for each finished day. The player gets some gold for each page that is
-- shared for the first time.
local Counters = require("UI.Home.Counters")

local PanelMemoryBook = Class(Panel)
PanelMemoryBook:SetBarVisibility("In", "Out", "Out", "Out")

local PageWidth, MarkStep = 1300, 52
local BonusId = 372002

local function Service() return FacebookManager.Instance end
local function BonusGold() return ConfManager.Instance:LoadBonusItemInfoSheet():GetGoldCountByBonusID(BonusId) end

-- Returns the pages: the photograph, and one for each day that is over.
local function Pages()
  local quests, pages = QuestManager.Instance, { { id = "photo", Title = "UI_Quest_Photo", Description = "UI_Album_Photo" } }
  local days = quests.CurrentQuestDayIndex + (quests:HasQuest() and 0 or 1)
  for day = 1, days do
    local row = ConfManager.Instance:LoadMemoryBaseInfoSheet():GetMemoryBaseInfoData(day)
    if row then table.insert(pages, { id = "day" .. day, Title = row.Title, Description = row.Description, Photo = row.Photo }) end
  end
  return pages
end

function PanelMemoryBook:OnEnterStart()
  self:ShowText(self.ui.Text_Title, "UI_Album_Title")
  local pages, marks = Pages(), {}
  local content = self.ui.Transform_TransPages:Object()
  content:Get(Rectangle):SetSize(Vector2(#pages * PageWidth, content:Get(Rectangle):Size().y))
  local leftwards = ReadingDirection() < 0
  for place = 0, #pages - 1 do
    self:AddPage(pages[leftwards and #pages - place or place + 1], content, place)
    table.insert(marks, self:AddPageMark(place - (#pages - 1) / 2))
  end
  self:SetShown(self.ui.Transform_TransMarks, #pages > 1)
  local book = content:Parent()
  local gesture = book:Get(MemoryBookScrollGesture)
  gesture.Toggles = marks
  book:Get(ScrollView):SetNormalizedPosition(Vector2(leftwards and 1 or 0, 0))
  gesture:SwapeToPage(leftwards and #pages - 1 or 0)
end

function PanelMemoryBook:AddPageMark(place)
  local mark = GameAssetManager.LoadPrefab("Prefabs/UIItem/MemoryMark"):Copy(self.ui.Transform_TransMarks:Object())
  mark:Get(Rectangle):SetAnchoredPosition(Vector2(place * MarkStep, 0))
  return mark:Get(Toggle)
end

function PanelMemoryBook:AddPage(page, content, place)
  local object = GameAssetManager.LoadPrefab("Prefabs/UIItem/MemoryPage"):Copy(content)
  object:SetName(page.id)
  object:Get(Rectangle):SetAnchoredPosition(Vector2(place * PageWidth, 0))
  local isPrint = page.Photo ~= nil
  object:Child("Print"):SetActive(isPrint)
  object:Child("Family"):SetActive(not isPrint)
  if isPrint then
    object:Child("Print/Picture"):Get(Image):SetSprite(GameAssetManager.LoadSprite(page.Photo))
  else
    Story.ShowPhotograph(object:Child("Family"):GetTransform(), Story.FoundPieceCount())
  end
  self:ShowText(object:Child("Words"):GetTransform(), page.Description)
  local name = GameAssetManager.LoadPrefab("Prefabs/UIItem/MemoryName"):Copy(content:Child("Names"))
  name:Get(Rectangle):SetAnchoredPosition(Vector2(place * PageWidth, 210))
  self:ShowText(name:GetTransform(), page.Title)
  self:SetUpShareButton(page, object:Child("Share"))
end

function PanelMemoryBook:SetUpShareButton(page, button)
  self:ShowText(button:Child("_Text"):GetTransform(), "UI_Album_Share")
  button:SetName("Share" .. page.id)
  self:Show(button:Child("Prize/Gold"):GetTransform(), BonusGold())
  self:ClickDebounced(button:Get(Button), function() self:Share(page, button) end)
  self:CheckShareBonus(page, button)
end

-- Asks the server if the player still gets gold for sharing this page. Without a connection the answer is "no", too. So
-- "no" isn't stored, and the next share asks again.
function PanelMemoryBook:CheckShareBonus(page, button, onKnown)
  if not Friends.IsBound() then return end
  Service():CanSharePhotoGetBonus(page.id, function(pays)
    page.pays = pays or nil
    if IsNull(button) then return end
    button:Child("Prize"):SetActive(pays)
    if onKnown then onKnown(pays) end
  end)
end

function PanelMemoryBook:Share(page, button)
  local address = ConfManager.Instance:LoadKeyValueInfoSheet():GetString("FB_ShareAddress")
  local function ClaimShareBonusIfDue()
    if page.pays then self:Claim(page, button) end
  end
  Service():ShareLink(address, Friends.MakeResultHandler(self, function()
    if page.pays == nil then self:CheckShareBonus(page, button, ClaimShareBonusIfDue) else ClaimShareBonusIfDue() end
  end))
end

-- The prize stays on the button until the gold has arrived, or until the server says that the player has already had it.
function PanelMemoryBook:Claim(page, button)
  page.pays = false -- the player gets nothing for sharing the page again in the meantime
  Service():SaveSharePhotoGotBonusInfo(page.id, function(isFirst)
    if not isFirst then
      return self:CheckShareBonus(page, button, function(pays)
        if pays then CommonFunctions.ShowTip("UI_TryAgainTip", "sad") end
      end)
    end
    if not IsNull(button) then button:Child("Prize"):SetActive(false) end
    Player():ReceiveBonus(BonusId)
    Player():SaveData()
    Counters.ShowArrival(Tessel.Construct.UserInfoManager.ItemGold, BonusGold())
  end)
end

return PanelMemoryBook
