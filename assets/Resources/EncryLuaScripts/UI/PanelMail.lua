-- The letters that the player has not read yet.
local PanelMail = Class(Panel)
PanelMail:WantBars("In", "Out", "Out", "Out")

local RoomForFenn = 2 -- letters, above his head
local Patience = 5 -- seconds

function PanelMail:OnEnterStart()
  self:Say(self.ui.Text_Title, "UI_Mail_Title")
  self:Listen("OnMailChanged", self.ShowLetters)
  self:Listen("OnSecond", self.AskAgain)
  MailManager.Instance:FetchMail() -- at a home in which nothing happens, nobody else asks
  self:AskAgain()
  self:ShowLetters()
end

-- As long as nobody answers, letters may wait that nobody here knows of.
function PanelMail:AskAgain()
  local mails = MailManager.Instance
  if not mails.IsUpToDate and TimeUtility.GetTimeStamp() % Patience == 0 then mails:FetchMail() end
  self:Say(self.ui.Text_Empty, mails.IsUpToDate and "UI_Mail_Empty" or "UI_Mail_Offline")
end

-- The newest first.
function PanelMail:ShowLetters()
  local known, ids = MailManager.Instance.MailDataKeys, {}
  for at = #known, 1, -1 do table.insert(ids, known[at]) end
  self:SetShown(self.ui.Text_Empty, #ids == 0)
  self:SetShown(self.ui.Image_Fenn, #ids <= RoomForFenn)
  local rows = self:KeepRows(self.ui.Transform_TransRows, "Prefabs/UIItem/MailRow", ids, self.BeginRow)
  for at, id in ipairs(ids) do self:ShowLetter(rows[at], MailManager.Instance:GetMailById(id)) end
end

function PanelMail:BeginRow(row, id)
  row:SetName("Letter" .. id)
  self:Click(row:Get(Button), function() self:OpenSubPopPanel("PanelMailContent", { MailId = id }) end)
end

function PanelMail:ShowLetter(row, mail)
  local label = row:Child("Title"):Get(RichText)
  self:Show(label, Letters.WordsOf(mail).Title)
  Letters.ShowSender(self, row:Child("Slot/Face"):Place(), row:Child("Sender"):Place(), mail)
  row:Child("Gift"):SetActive(MailManager.Instance:HasItemBonus(mail.Id))
end

return PanelMail
