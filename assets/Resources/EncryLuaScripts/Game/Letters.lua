-- What the letters, the news and their panels share.
Letters = {}

local function Manager() return MailManager.Instance end

-- In the player's language, if the letter speaks it.
function Letters.WordsOf(mail) return Manager():GetMailLanguageData(mail) or mail end

-- The face of who has written; Fenn's, who has brought it, when the sheet does not know him.
function Letters.ShowSender(panel, face, name, mail)
  local sender = ConfManager.Instance:LoadMailSenderBaseInfoSheet():GetMailSenderBaseInfoData(mail.Sender)
  face:Object():Get(Image):SetSprite(GameAssetManager.LoadSprite("Texture/Comic/" .. (sender and sender.Icon or "Fenn_happy")))
  panel:Say(name, "UI_Mail_From", Translate(sender and sender.Name or "UI_Mail_Post"))
end

-- Gives the gift, if there is one, and tells the box.
function Letters.Read(mailId)
  Manager():ReadMail(mailId, true)
  EventManager.DispatchEventWithData("OnMailChanged")
end

return Letters
