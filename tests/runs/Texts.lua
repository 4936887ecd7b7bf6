-- Shows the game's texts in all their styles, in English and Persian:
--   ./play --scene Stage --run tests/runs/Texts.lua --shot shots/texts.png
local run = require("tests.runs.lib.run")
local canvas = require("tests.runs.lib.canvas")
local eye = SceneObject.Make("Eye")
eye:GetTransform():SetPosition(Vector3(0, 0, -10))
local camera = eye:Add(Camera)
local sheet = SceneObject.Make("Sheet")
sheet:Add(Canvas):SetCamera(camera)
local narrow = math.max(16 / 9 / Display.Aspect(), 1)
sheet:Add(CanvasScaler):SetMatch(narrow > 1 and 0 or 1) -- fits the whole sheet on any screen

local place, image = canvas.Place, canvas.Image

-- Shows a picture that contains a word, in its original size times `scale`.
local function wordPicture(name, x, y, scale)
  local object = SceneObject.Make(name, sheet)
  TranslateManager.Instance:TranslateSprite(object:Add(Image), name, true)
  object:GetTransform():SetLocalScale(Vector3(scale, scale, 1))
  return place(object, x, y)
end

-- Shows a text of the game. `look` is the name of its material.
local function text(parent, id, look, size, x, y, width, colour)
  local label = SceneObject.Make(id, parent):Add(RichText)
  label:SetFontSize(size)
  if colour then label:SetTint(colour) end
  place(label:Object(), x, y, width, size * 3)
  TranslateManager.Instance:InitTextMeshProComponent(label, id, look)
  return label
end

local brown, plum = Colour(0.42, 0.24, 0.12, 1), Colour(0.5, 0.18, 0.42, 1)
image(sheet, "Pictures/Garden", 0, 0):GetTransform():SetLocalScale(Vector3(narrow, narrow, 1))

-- All text styles, each with a text that could use it.
local words = { "UI_Common_START", "UI_Common_Ok", "UI_Common_Continue", "UI_Shop_Title", "UI_Level_Win", "UI_Offer_Title",
  "UI_Common_Collect", "UI_Prize_Day", "UI_Offer_Starter", "UI_DailyReward_Title", "UI_Common_Buy", "UI_Common_Free",
  "UI_Settings_Title", "UI_Settings_Help", "UI_Life_Title", "UI_Offer_Best", "UI_Quest_Title", "UI_Common_Close", "UI_Level_Goal",
  "UI_Level_Moves", "UI_DailyRewardToday" }
local colours = { "Green", "Blue", "Blue", "Orange", "Red", "Blue", "Orange" }
local looks = image(sheet, "Pictures/Panels:Panel", -440, 0, 1000, 1040, 1)
for index, look in ipairs(LanguageMatData.CreateAll()) do
  local column, row = (index - 1) % 3, (index - 1) // 3
  local x, y = (column - 1) * 298, 408 - row * 136
  image(looks, "Pictures/Panels:Button" .. colours[(index - 1) % #colours + 1], x, y, 290, 124, 1)
  text(looks, words[index], look.FontMatName, 40, x, y + 6, 290, look.FontMatName:find("White$") and index > 1 and plum or nil)
end

-- Shows the example panel in this language.
local function showExamplePanel(language, y)
  run.SetLanguage(language)
  local panel = image(sheet, "Pictures/Panels:Panel", 500, y, 860, 400, 1)
  wordPicture("Victory", 505, y + 190, 0.66)
  wordPicture("New", 880, y + 170, 0.9)
  wordPicture("Wow", 130, y + 170, 0.8)
  text(panel, "Plot_Opening_2", "", 34, 0, 44, 740, brown)
  local need = text(panel, "UI_Star_Need", "", 28, 0, -48, 740, plum)
  need:SetText((need:Text():gsub("{0}", "3")))
  text(panel, "UI_Settings_Title", "OutlineBlue", 36, 200, -130, 360)
  Log.SetMinimumKind(LogKind.Error) -- the next text doesn't exist, so its id is shown; don't log a warning
  text(panel, "an_unknown_id", "OutlineGrey", 36, -200, -130, 360)
  Log.SetMinimumKind(LogKind.Warning)
end
run.ExpectErrors("There is no sprite AssetsMultilingual/Multilingual_FA:Wow_FA") -- this picture doesn't exist, either
showExamplePanel("EN", -290)
showExamplePanel("FA", 210)
Override("TranslateManager.CurrentLanguage", nil)
coroutine.yield()
run.LetHumanPlay()
