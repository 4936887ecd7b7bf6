-- The node of the home: what the player owns, and the ways on.
local HomeBars = Class(Panel)

function HomeBars:Awake()
  local ui = self.ui
  for number, bar in ipairs({ "Status", "Left", "Right", "Bottom" }) do
    UIManager.Instance:AddBar(number, self.object:Child(bar))
  end
  for _, event in ipairs({ "OnSecond", "OnMainInfoChanged", "OnResetLifeCheckTime" }) do self:Listen(event, self.Refresh) end
  self:Listen("OnNewTask", function() self:SetShown(ui.Image_NewQuest, true) end)
  self:Click(ui.Button_Lives, function() UIManager.Instance:Open("LifeBuy") end)
  self:Click(ui.Button_Settings, function() UIManager.Instance:Open("PanelSettings") end)
  self:Click(ui.Button_Quests, self.ShowQuests)
  self:Click(ui.Button_Play, self.Play)
end

function HomeBars:Start()
  self:Say(self.ui.Button_Quests, "UI_Quest_Title")
  self:Refresh()
  WwiseAudioManager.Instance:PlayBgm(WwiseAudioManager.BgmType.Construct) -- TODO: the entry into the home starts it.
end

function HomeBars:Refresh()
  local ui, player = self.ui, Player()
  self:Show(ui.Text_Lives, player:IsInfiniteLifePeriod() and "∞" or player.LifeCount)
  self:Show(ui.Text_NextLife, player:FormatLifeRecTime())
  self:Show(ui.Image_Gold, player.Gold)
  self:Show(ui.Image_Stars, player.Star)
  self:Say(ui.Button_Play, "UI_Common_Level", player.Info.Level)
end

function HomeBars:ShowQuests()
  self:SetShown(self.ui.Image_NewQuest, false)
  UIManager.Instance:Open("PanelNewQuest")
end

function HomeBars:Play()
  -- TODO: past the last level a tip shows instead, once GameLevelManager tells how many there are.
  ActivityUtil.TryOpenStartLevel()
end

return HomeBars
