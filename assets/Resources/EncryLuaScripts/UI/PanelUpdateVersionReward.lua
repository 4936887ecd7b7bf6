-- News with a picture, when the player comes home. Data: Title, Content, PhotoSprite, MailId, bonusItems.
local Counters = require("UI.Home.Counters")

local PanelUpdateVersionReward = Class(Panel)
PanelUpdateVersionReward.RStatusBarStatus = "In"
PanelUpdateVersionReward.RLeftBarStatus, PanelUpdateVersionReward.RRightBarStatus = "Out", "Out"
PanelUpdateVersionReward.RBottomBarStatus = "Out"

local PrizeStep, PrizeScale = 190, 0.74

function PanelUpdateVersionReward:OnEnterStart()
  local ui, data = self.ui, self.data
  self:Show(ui.Text_Title, data.Title)
  self:Show(ui.Text_Words, data.Content)
  ui.Image_Photo:SetSprite(data.PhotoSprite)
  local hasGift = #data.bonusItems > 0
  self:Say(ui.Button_Collect, hasGift and "UI_Common_Collect" or "UI_Mail_Read")
  if hasGift then CommonFunctions.ShowPrizes(self, ui.Transform_TransGoods:Object(), data.bonusItems, PrizeStep, PrizeScale) end
  self:Click(ui.Button_Collect, function() Counters.Take(self, function() self:Read() end) end)
  self:Click(ui.Button_Close, self.Close)
end

function PanelUpdateVersionReward:Read()
  if self.read then return end
  self.read = true
  Letters.Read(self.data.MailId)
end

-- News that is not read comes again for ever, so it counts as read however the panel was closed.
function PanelUpdateVersionReward:OnExitComplete()
  Guarded(self.Read, self)
  UpdateVersionRewardHelper.CheckReadNextAnnouncement()
end

return PanelUpdateVersionReward
