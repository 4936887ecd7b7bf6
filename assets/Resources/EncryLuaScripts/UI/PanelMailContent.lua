-- Shows one mail. Data: MailId. If the player leaves with the close button, the mail stays in the mailbox.
local PanelMailContent = Class(Panel)
PanelMailContent:SetBarVisibility("In", "Out", "Out", "Out")

function PanelMailContent:OnEnterStart()
  local ui, mails = self.ui, MailManager.Instance
  local mail = mails:GetMailById(self.data.MailId)
  if not mail then return self:Close() end -- the mail is gone, because the player has read it on another device
  local words, hasGift = Letters.TranslationOf(mail), mails:HasItemBonus(mail.Id)
  self:Show(ui.Text_Title, words.Title)
  Letters.ShowPage(self, words.Content, hasGift and mail.Items or {})
  Letters.ShowSender(self, ui.Image_Face, ui.Text_Sender, mail)
  self:ShowText(ui.Button_Collect, hasGift and "UI_Common_Collect" or "UI_Mail_Read")
  self:Click(ui.Button_Collect, function() Letters.TakeGiftAndClose(self, mail.Id) end)
end

return PanelMailContent
