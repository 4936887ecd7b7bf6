-- The letters that the player has not read yet.
local PanelMail = Class(Panel)
PanelMail.RStatusBarStatus, PanelMail.RLeftBarStatus, PanelMail.RRightBarStatus, PanelMail.RBottomBarStatus = "In", "Out", "Out", "Out"

local RoomForFenn = 2 -- letters, above his head

function PanelMail:OnEnterStart()
  self.rows = {}
  self:Say(self.ui.Text_Title, "UI_Mail_Title")
  self:Say(self.ui.Text_Empty, "UI_Mail_Empty")
  self:Click(self.ui.Button_Close, self.Close)
  self:Listen("OnMailChanged", self.ShowLetters)
  self:ShowLetters()
end

-- The newest first.
function PanelMail:ShowLetters()
  for _, row in ipairs(self.rows) do row:Destroy() end
  self.rows = {}
  local ids = MailManager.Instance.MailDataKeys
  self:SetShown(self.ui.Text_Empty, #ids == 0)
  self:SetShown(self.ui.Image_Fenn, #ids <= RoomForFenn)
  for at = #ids, 1, -1 do table.insert(self.rows, self:MakeRow(MailManager.Instance:GetMailById(ids[at]))) end
end

function PanelMail:MakeRow(mail)
  local row = GameAssetManager.LoadPrefab("Prefabs/UIItem/MailRow"):Copy(self.ui.Transform_TransRows:Object())
  row:SetName("Letter" .. mail.Id)
  local label = row:Child("Title"):Get(RichText)
  self:Show(label, Letters.WordsOf(mail).Title)
  Letters.ShowSender(self, row:Child("Slot/Face"):Place(), row:Child("Sender"):Place(), mail)
  row:Child("Gift"):SetActive(MailManager.Instance:HasItemBonus(mail.Id))
  self:Click(row:Get(Button), function() self:OpenSubPopPanel("PanelMailContent", { MailId = mail.Id }) end)
  return row
end

return PanelMail
