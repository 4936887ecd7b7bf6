-- What the letters, the news and their panels share.
local Counters = require("UI.Home.Counters")
local Wares = require("UI.Shop.Wares")

Letters = {}

local WordSizes = { 46, 42, 38, 34 } -- the largest that has room
local BarWidth = 30
local OneRow, GoodsInRow, Gap = 180, 5, 16 -- of the goods

local function Manager() return MailManager.Instance end

-- In the player's language, if the letter speaks it.
function Letters.WordsOf(mail) return Manager():GetMailLanguageData(mail) or mail end

-- The face of who has written; Fenn's, who has brought it, when the sheet does not know him.
function Letters.ShowSender(panel, face, name, mail)
  local sender = ConfManager.Instance:LoadMailSenderBaseInfoSheet():GetMailSenderBaseInfoData(mail.Sender)
  face:Object():Get(Image):SetSprite(GameAssetManager.LoadSprite("Texture/Comic/" .. (sender and sender.Icon or "Fenn_happy")))
  panel:Say(name, "UI_Mail_From", Translate(sender and sender.Name or "UI_Mail_Post"))
end

-- The bar at the words' side shows how much of them is seen, and moves them.
local function ShowBar(window, seen)
  local view, bar = window:Object():Get(ScrollView), window:Object():Child("Bar")
  bar:SetActive(seen < 1)
  if seen >= 1 then return end
  local function Follow() bar:Get(ScrollBar):Show(1 - view:Position().y, seen) end
  view.Moved:Add(Follow)
  bar:Get(ScrollBar).Changed:Add(function(value) view:SetPosition(Vector2(0, 1 - value)) end)
  Follow()
end

-- How much of the room whole lines take, up to the marks above the next one.
local function WholeLines(words, room)
  local text = words:Text()
  words:SetText("a")
  local one = words:Preferred(1)
  words:SetText("a\na")
  local line = words:Preferred(1) - one
  words:SetText(text)
  return one + (room - one) // line * line - line / 10
end

-- Long words are written smaller, and those that still have no room scroll.
local function ShowWords(panel, words, text)
  local area, window = words:Object():Get(Rectangle), words:Object():Parent():Get(Rectangle)
  local room, at = window:Size().y, 0
  panel:Show(words, text)
  repeat
    at = at + 1
    words:SetFontSize(WordSizes[at])
  until at == #WordSizes or words:Preferred(1) <= room
  local scrolls = words:Preferred(1) > room
  local aside = scrolls and -2 * BarWidth or 0
  if scrolls then
    local whole = WholeLines(words, room)
    window:SetOffsetMin(Vector2(0, window:OffsetMin().y + room - whole))
    room = whole
  end
  area:SetSizeDelta(Vector2(aside, room))
  local height = math.max(words:Preferred(1), room)
  area:SetSizeDelta(Vector2(aside, height))
  ShowBar(window, room / height)
end

-- On the panel's "UIItem/Page". Goods take a row, or two when they are many, and the words what is left.
function Letters.ShowPage(panel, text, goods)
  local words, parent = panel.ui.Text_Words, panel.ui.Transform_TransGoods:Object()
  if #goods > 0 then
    local window, room = words:Object():Parent():Get(Rectangle), #goods > GoodsInRow and 1.6 * OneRow or OneRow
    local _, height = Wares.ShowGoods(panel, parent, goods, window:Size().x, room)
    parent:Get(Rectangle):SetAnchoredPosition(Vector2(0, height / 2))
    window:SetOffsetMin(Vector2(0, height + Gap))
  end
  ShowWords(panel, words, text)
end

-- Gives the gift, if there is one, and tells the box.
function Letters.Read(mailId)
  Manager():ReadMail(mailId, true)
  EventManager.DispatchEventWithData("OnMailChanged")
end

-- For a panel that shows it. One to an account that he has left meanwhile waits there, with its gift.
function Letters.Take(panel, mailId)
  if not Manager():GetMailById(mailId) then return panel:Close() end
  Counters.Take(panel, function() Letters.Read(mailId) end)
end

return Letters
