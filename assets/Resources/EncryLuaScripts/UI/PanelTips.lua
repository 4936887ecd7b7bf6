-- Shows a message or a question beside a portrait of the character Ansel. Data: content, TextOk, TextCancel, onOk,
-- onCancel, onClose, and mood, the expression on the portrait. Without onOk and onCancel there is only one button.
local PanelTips = Class(Panel)

function PanelTips:OnEnterStart()
  local ui, data = self.ui, self.data
  local asks = data.onOk or data.onCancel
  self:ShowText(ui.Text_Title, asks and not data.TextOk and "UI_Tips_Question" or "UI_Tips_Title")
  ui.Image_Teller:SetSprite(GameAssetManager.LoadSprite("Texture/Comic/Ansel_" .. (data.mood or "thinking")))
  self:Show(ui.Text_Content, data.content or "")
  self:Show(ui.Button_Ok, data.TextOk or Translate(asks and "UI_Common_Yes" or "UI_Common_Ok"))
  self:Show(ui.Button_Cancel, data.TextCancel or Translate(data.TextOk and "UI_Common_Cancel" or "UI_Common_No"))
  self:SetShown(ui.Button_Cancel, asks)
  self:Click(ui.Button_Ok, self.Agree)
  self:Click(ui.Button_Cancel, self.Close)
end

function PanelTips:Agree()
  self.agreed = true
  self:Close()
end

function PanelTips:OnClosing()
  Guarded(self.Answer, self, self.agreed and "onOk" or "onCancel")
  self:Answer("onClose")
end

return PanelTips
