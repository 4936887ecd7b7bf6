-- What the letters, the news and their panels share.
local Wares = require("UI.Shop.Wares")

Letters = {}

local WordSizes = { 46, 42, 38, 34 } -- the largest that has room
local OneRow, GoodsInRow, Gap = 180, 5, 16

local function Manager() return MailManager.Instance end

-- In the player's language, if the letter speaks it.
function Letters.WordsOf(mail) return Manager():GetMailLanguageData(mail) or mail end

-- The face of who has written; Fenn's, who has brought it, when the sheet does not know him.
function Letters.ShowSender(panel, face, name, mail)
  local sender = ConfManager.Instance:LoadMailSenderBaseInfoSheet():GetMailSenderBaseInfoData(mail.Sender)
  face:Object():Get(Image):SetSprite(GameAssetManager.LoadSprite("Texture/Comic/" .. (sender and sender.Icon or "Fenn_happy")))
  panel:Say(name, "UI_Mail_From", Translate(sender and sender.Name or "UI_Mail_Post"))
end

-- On the panel's "UIItem/Page". Goods take a row, or two when they are many, and the words what is left: long ones are
-- written smaller, and those that still have no room scroll.
function Letters.ShowPage(panel, text, goods)
  local words, parent = panel.ui.Text_Words, panel.ui.Transform_TransGoods:Object()
  local area, window = words:Object():Get(Rectangle), words:Object():Parent():Get(Rectangle)
  if #goods > 0 then
    local room = #goods > GoodsInRow and 1.6 * OneRow or OneRow
    local _, height = Wares.ShowGoods(panel, parent, goods, window:Size().x, room)
    parent:Get(Rectangle):SetAnchoredPosition(Vector2(0, height / 2))
    window:SetOffsetMin(Vector2(0, height + Gap))
  end
  panel:Show(words, text)
  local room, at = window:Size().y, 0
  repeat
    at = at + 1
    words:SetFontSize(WordSizes[at])
  until at == #WordSizes or words:Preferred(1) <= room
  area:SetSizeDelta(Vector2(0, math.max(words:Preferred(1), room)))
end

-- Gives the gift, if there is one, and tells the box.
function Letters.Read(mailId)
  Manager():ReadMail(mailId, true)
  EventManager.DispatchEventWithData("OnMailChanged")
end

return Letters
