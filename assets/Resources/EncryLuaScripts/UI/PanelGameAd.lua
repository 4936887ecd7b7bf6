-- After a won level, a character (Fenn) offers a gift for a short video.
local PanelGameAd = Class(Panel)

local Kind = "RandomGifts_Main"

function PanelGameAd:OnEnterStart()
  local ui = self.ui
  self:ShowText(ui.Text_Title, "UI_GameAd_Title")
  self:ShowText(ui.Text_Words, "UI_GameAd_Words")
  self:ShowText(ui.Button_Watch, "UI_GameAd_Watch")
  self:ShowText(ui.Button_Later, "UI_Common_Later")
  self:Click(ui.Button_Later, self.Close)
  self:Click(ui.Button_Watch, self.Watch)
  self:Listen("OnSecond", self.Refresh)
end

function PanelGameAd:Refresh() self:SetShown(self.ui.Button_Watch, UpltvFunctions.GetAdStatus(Kind) == "IsReady") end

function PanelGameAd:Watch()
  self.isWanted = true -- the player wants the gift, even if the video fails; so this doesn't count as declined
  self:SetShown(self.ui.Button_Watch, false)
  UpltvFunctions.Watch(Kind, function()
    local bonus = UpltvFunctions.PickRandomBonus(Tessel.Advertisement.ADSystemManager.Instance._StrSendAdNum)
    UpltvFunctions.Grant(bonus)
    -- If the player has closed the panel, the prize is shown later in the home scene.
    if not self:IsOpen() then return UnseenPrizeList.Record(bonus, "") end
    self.bonus = bonus
    self:Close()
  end)
end

function PanelGameAd:OnClosing()
  if self.bonus then return UIManager.Instance:Open("PanelDayOverBonus2", { BonusId = self.bonus }) end
  if self.isWanted then return end
  Player().Info.CurDayCloseGiftTimes = Player().Info.CurDayCloseGiftTimes + 1
  Player():SaveData()
end

return PanelGameAd
