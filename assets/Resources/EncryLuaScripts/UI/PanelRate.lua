-- Asks if the player likes the game. It opens after a scene in which a guest brings the guest book. Other pop-ups wait
-- until it is closed.
local PanelRate = Class(Panel)
PanelRate:SetBarVisibility("Out", "Out", "Out", "Out")

local BonusId = 371001

local function Manager() return RateManager.Instance end

function PanelRate:OnEnterStart()
  local ui, info = self.ui, Player().Info
  info.RateShowTimes = info.RateShowTimes + 1
  info:SaveRateShowTimes()
  self.answer = "Later"
  self:ShowAsker(Manager()._curPlayRateScreenplayName:match("_(%a+)$"))
  self:ShowText(ui.Text_Title, "UI_Rate_Title")
  self:ShowText(ui.Text_Words, "UI_Rate_Words")
  for _, answer in ipairs({ "Enjoy", "NotEnough", "Later" }) do
    self:ShowText(ui["Button_" .. answer], "UI_Rate_" .. answer)
    self:Click(ui["Button_" .. answer], function()
      self.answer = answer
      self:Close()
    end)
  end
end

function PanelRate:ShowAsker(name)
  if not name then return end
  local face = name:gsub("^%l", string.upper) .. "_happy"
  self.ui.Image_Asker:SetSprite(GameAssetManager.LoadSprite("Texture/Comic/" .. face))
end

-- Grants the bonus, which the player gets only once. Returns true if the player gets it now. Call this before the store
-- opens, because the player may not return to the game.
local function TryGrantBonus()
  local info = Player().Info
  if not Manager().IsHasRateReward or info.HasGetRateReward then return false end
  info.HasGetRateReward = true
  info:SaveHasGetRateReward()
  Player():ReceiveBonus(BonusId, TriggerEventPattern.Instance:RateReward())
  return true
end

function PanelRate:OnClosing()
  local answered = self.answer ~= "Later"
  local hasReward = Manager().IsHasRateReward and not Player().Info.HasGetRateReward
  Manager():FinishRateSetUserCold(answered and "RateAnsweredCD" or "RateLaterCD", false)
  local received = answered and TryGrantBonus()
  Player():SaveData()
  Manager():SensorRate(RateManager.TapButtonType[self.answer], hasReward, received)

  local function RunFinishAction() Manager():PlayFinishRateAction() end
  local function ShowRewardThenFinish()
    if not received then return RunFinishAction() end
    UIManager.Instance:Open("PanelDayOverBonus2", { BonusId = BonusId, TitleId = "UI_Rate_Thanks", OnTotalFinish = RunFinishAction })
  end
  if self.answer == "NotEnough" then return UIManager.Instance:Open("PanelFeedback", { onClose = ShowRewardThenFinish }) end
  if self.answer == "Enjoy" then DeviceUtility.OpenStoreRatePanel() end
  ShowRewardThenFinish()
end

return PanelRate
