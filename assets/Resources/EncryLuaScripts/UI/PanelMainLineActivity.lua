-- The live event with the lanterns along the lane. Shows how many lanterns are lit and the prize for the next one, and
-- starts a level. Data: fromStartLevel, true if the panel before a level is already open below this one.
local PanelMainLineActivity = Class(Panel)

local Id = "Act_MainThread"

function PanelMainLineActivity:OnEnterStart()
  local ui = self.ui
  self:ShowText(ui.Text_Title, "UI_Lantern_Title")
  self:ShowText(ui.Button_Start, "UI_Common_START")
  self:Click(ui.Button_Start, self.Play)
  self:Listen("OnSecond", self.ShowTimeLeft)
  self:ShowTimeLeft()
  self:ShowLanterns(ActivityManager.Instance:GetActivity(Id))
end

function PanelMainLineActivity:ShowTimeLeft() ActivityUtil.ActCloseTimeWriteTmp(Id, self.ui.Text_Time) end

function PanelMainLineActivity:ShowLanterns(event)
  local ui, count, lit = self.ui, event and event.StageCount or 0, 0
  while lit < count and event:StageAt(lit).IsRewarded do
    lit = lit + 1
    self:Paint(ui["Image_Lantern" .. lit], "Pictures/Lanterns:Lit" .. lit)
  end
  self:ShowText(ui.Text_About, lit > 0 and lit == count and "UI_Lantern_AllLit" or "UI_Lantern_About")
  self:SetShown(ui.Image_Bar:Object():Parent():GetTransform(), lit < count)
  if lit == count then return end
  local done, needed = event:GetProgress(lit), event:GetGoalQuantity(lit)
  self:Fill(ui.Image_Bar, done / needed)
  self:ShowText(ui.Image_Bar, "UI_Lantern_Progress", done, needed)
  self:ShowGift(event:StageAt(lit))
end

function PanelMainLineActivity:ShowGift(stage)
  local goods = ActivityUtil.GetBonusItemInfos(ActivityUtil.GetConfigData(stage))
  CommonFunctions.ShowPrizes(self, self.ui.Transform_TransGift:Object(), goods or {}, 128, 0.5)
end

function PanelMainLineActivity:Play()
  self:Close()
  if not self.data.fromStartLevel then ActivityUtil.TryOpenStartLevel() end
end

return PanelMainLineActivity
