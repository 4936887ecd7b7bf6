-- The mailbox: lists the mail that the player hasn't read yet.
local PanelMail = Class(Panel)
PanelMail:SetBarVisibility("In", "Out", "Out", "Out")

local RoomForFenn = 2 -- with more mails than this, the picture of Fenn is hidden, because the mails would cover it
local Patience = 5 -- seconds between two requests to the server

function PanelMail:OnEnterStart()
  self:ShowText(self.ui.Text_Title, "UI_Mail_Title")
  self:Listen("OnMailChanged", self.ShowLetters)
  self:Listen("OnSecond", self.RetryFetchIfDue)
  MailManager.Instance:FetchMail() -- the home scene may not have requested the mail for some time
  self:RetryFetchIfDue()
  self:ShowLetters()
end

-- Repeats the request until the server answers, because there may be mail that this device doesn't know yet.
function PanelMail:RetryFetchIfDue()
  local mails = MailManager.Instance
  if not mails.IsUpToDate and TimeUtility.GetTimeStamp() % Patience == 0 then mails:FetchMail() end
  self:ShowText(self.ui.Text_Empty, mails.IsUpToDate and "UI_Mail_Empty" or "UI_Mail_Offline")
end

-- Shows the list, with the newest mail at the top.
function PanelMail:ShowLetters()
  local known, ids = MailManager.Instance.MailDataKeys, {}
  for at = #known, 1, -1 do table.insert(ids, known[at]) end
  self:SetShown(self.ui.Text_Empty, #ids == 0)
  self:SetShown(self.ui.Image_Fenn, #ids <= RoomForFenn)
  local rows = self:UpdateRows(self.ui.Transform_TransRows, "Prefabs/UIItem/MailRow", ids, self.SetUpRow)
  for at, id in ipairs(ids) do self:ShowLetter(rows[at], MailManager.Instance:GetMailById(id)) end
end

function PanelMail:SetUpRow(row, id)
  row:SetName("Letter" .. id)
  self:Click(row:Get(Button), function() self:OpenSubPopPanel("PanelMailContent", { MailId = id }) end)
end

function PanelMail:ShowLetter(row, mail)
  local label = row:Child("Title"):Get(RichText)
  self:Show(label, Letters.TranslationOf(mail).Title)
  Letters.ShowSender(self, row:Child("Slot/Face"):GetTransform(), row:Child("Sender"):GetTransform(), mail)
  row:Child("Gift"):SetActive(MailManager.Instance:HasItemBonus(mail.Id))
end

return PanelMail
