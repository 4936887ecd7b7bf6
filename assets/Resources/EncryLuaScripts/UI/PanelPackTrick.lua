-- For testers: opens any of the packs that PackPushManager offers.
local PanelPackTrick = Class(Panel)

function PanelPackTrick:OnEnterStart()
  local ui = self.ui
  self:ShowText(ui.Text_Title, "UI_Offer_Title")
  for _, product in ipairs(ConfManager.Instance:LoadShopInfoSheet().DataArray) do
    if product.PanelName ~= "" then self:AddPackButton(product) end
  end
end

function PanelPackTrick:AddPackButton(product)
  local button = GameAssetManager.LoadPrefab("Prefabs/UI/Kit/Button"):Copy(self.ui.Transform_TransPacks:Object())
  button:SetName(product.BuyId)
  button:Get(Rectangle):SetSize(Vector2(900, 116))
  self:Paint(button:Get(Image), "ButtonTeal")
  self:Show(button:GetTransform(), product.BuyId)
  self:Click(button:Get(Button), function()
    self.wanted = product.BuyId
    self:Close()
  end)
end

function PanelPackTrick:OnExitComplete()
  if self.wanted then PackPushManager.Instance:ShowPack(self.wanted, true) end
end

return PanelPackTrick
