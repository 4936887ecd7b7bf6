-- Shows a comic. Each row of ComicBaseInfo is a page. The rows of its `Content` are the characters on that page: Position 0
-- is on the right, 1 on the left. The character with a TalkPopContent speaks.
local PanelNewComic = Class(Panel)
PanelNewComic.NoNeedMask = true
PanelNewComic:SetBarVisibility("Out", "Out", "Out", "Out")

local Speaking, Listening = Colour(1, 1, 1, 1), Colour(0.76, 0.72, 0.8, 1)

local function Tell(comic, state)
  SensorsAnalysisManager.Instance:ComicPlay(comic, SensorsConstant.E_ComicState[state])
end

local function IsSet(text) return text ~= nil and text ~= "" end

local function PortraitOf(row)
  local path = "Texture/Comic/" .. row.Person
  return IsSet(row.Emotion) and GameAssetManager.LoadSprite(path .. "_" .. row.Emotion) or GameAssetManager.LoadSprite(path)
end

function PanelNewComic:OnEnterStart()
  local ui, height = self.ui, self.data.Height
  self.pages, self.page = ConfManager.Instance:LoadComicBaseInfoSheet():GetComicBaseInfoDataList(self.data.ComicId) or {}, 0
  self.typist = ui.Text_Words:Object():Get(EffectText_ShowCharOneByOne)
  if height and height > 0 then ui.Image_Plate:Object():Get(Rectangle):SetSize(Vector2(1380, height)) end
  self:Show(ui.Text_Words, "")
  self:ShowText(ui.Button_Skip, "UI_Comic_Skip")
  self:Click(ui.Button_Next, self.OnNext)
  self:Click(ui.Button_Skip, self.OnSkipBtnClick)
  self:Listen("OnNextComic", self.OnNext)
  local more = ui.Image_More:Object()
  tweens.MoveAnchoredTo(more, more:Get(Rectangle):AnchoredPosition() + Vector2(0, 12), 0.45):Eased(EaseKind.SineInOut):Repeated(-1, true)
  PlaySound("SFX_ComicSwitch")
  Tell(self.data.ComicId, "Start")
  self:ShowNextPage()
end

function PanelNewComic:OnNext()
  if not self:IsOpen() then return end
  if not self.typist:IsShowCompete() then return self.typist:ShowFaster() end
  PlaySound("SFX_ComicSwitch")
  self:ShowNextPage()
end

function PanelNewComic:ShowNextPage()
  if self.page == #self.pages then return self:Close() end
  self.page = self.page + 1
  local ui, page = self.ui, self.pages[self.page]
  local background = IsSet(page.Background) and GameAssetManager.LoadSprite(page.Background)
  self:SetShown(ui.Image_Background, background)
  if background then ui.Image_Background:SetSprite(background) end
  for _, control in ipairs({ ui.Image_Left, ui.Image_Right, ui.Image_Name }) do self:SetShown(control, false) end
  self:Show(ui.Text_Words, "")
  for _, row in ipairs(ConfManager.Instance:LoadComicContentInfoSheet():GetComicContentInfoDataList(page.Content) or {}) do
    if IsSet(row.Person) then self:ShowCharacter(row) end
    if IsSet(row.TalkPopContent) then self:Type(Translate(row.TalkPopContent)) end
  end
end

-- The text starts on the side where the language begins. If it has several lines, it also starts at the top; otherwise the
-- first line would jump when the second one appears.
function PanelNewComic:Type(words)
  self.ui.Text_Words:SetAlignment(Vector2(ReadingDirection() < 0 and 1 or 0, words:find("\n") and 1 or 0.5))
  self.typist:ShowString(words)
end

function PanelNewComic:ShowCharacter(row)
  local ui, onTheLeft, speaks = self.ui, row.Position == 1, IsSet(row.TalkPopContent)
  local image, portrait = onTheLeft and ui.Image_Left or ui.Image_Right, PortraitOf(row)
  self:SetShown(image, portrait)
  if portrait then image:SetSprite(portrait) end
  tweens.ColourTo(image, speaks and Speaking or Listening, 0.2):Replacing()
  local size = speaks and 1 or 0.9 -- portraits face left, so the one on the left is mirrored
  tweens.ScaleXYTo(image:Object(), Vector2(onTheLeft and -size or size, size), 0.2):Replacing()
  if not speaks then return end
  local person = ConfManager.Instance:LoadPersonBaseInfoSheet():GetPersonBaseInfoData(row.Person)
  self:SetShown(ui.Image_Name, true)
  self:ShowText(ui.Image_Name, person and person.Name or row.Person)
  ui.Image_Name:Object():Get(Rectangle):SetAnchoredPosition(Vector2(onTheLeft and -450 or 450, 34))
end

function PanelNewComic:OnSkipBtnClick()
  if self:IsOpen() then self.skipped = true end
  self:Close()
end

function PanelNewComic:OnBack() return false end

function PanelNewComic:OnExitComplete()
  local home = ConstructManager.Instance
  home.IsComicSkiping = self.skipped == true
  Guarded(self.Answer, self, "OnFinish", self.data.ComicId)
  home.IsComicSkiping = false
  Tell(self.data.ComicId, self.skipped and "ClickSkip" or "Complete")
  GameComicFinishedEvent(self.data.ComicId):Raise()
end

return PanelNewComic
