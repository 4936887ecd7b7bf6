-- The node of the home: what the player owns, and the ways on.
local HomeBars = Class(Panel)

function HomeBars:Awake()
  local ui = self.ui
  for number, bar in ipairs({ "Status", "Left", "Right", "Bottom" }) do
    UIManager.Instance:AddBar(number, self.object:Child(bar))
  end
  for _, event in ipairs({ "OnSecond", "OnMainInfoChanged", "OnResetLifeCheckTime" }) do self:Listen(event, self.Refresh) end
  self:Listen("OnNewTask", function()
    self.hasNews = true
    self:Refresh()
  end)
  self:Click(ui.Button_Lives, function() UIManager.Instance:Open("LifeBuy") end)
  self:Click(ui.Button_Settings, function() UIManager.Instance:Open("PanelSettings") end)
  self:Click(ui.Button_Quests, self.ShowQuests)
  self:Click(ui.Button_Play, self.Play)
end

function HomeBars:Start()
  self:Say(self.ui.Button_Quests, "UI_Quest_Title")
  self:Refresh()
end

local function CanAffordAQuest()
  local sheet = ConfManager.Instance:LoadQuestBaseInfoSheet()
  for _, questId in ipairs(QuestManager.Instance.Data.QuestProcessing) do
    local quest = sheet:GetQuestBaseInfoData(questId)
    if quest and quest.StarCount > 0 and Player():HasStar(quest.StarCount) then return true end
  end
  return false
end

function HomeBars:Refresh()
  local ui, player = self.ui, Player()
  CommonFunctions.ShowLives(self, ui.Text_Lives:Object():Parent():Get(Image))
  self:Show(ui.Text_NextLife, CommonFunctions.LifeTime())
  self:Show(ui.Image_Gold, player.Gold)
  self:Show(ui.Image_Stars, player.Star)
  self:Say(ui.Button_Play, "UI_Common_Level", player.Info.Level)
  -- The one green button is the obvious next step.
  local canAfford = CanAffordAQuest()
  self:SetShown(ui.Image_NewQuest, self.hasNews or canAfford)
  self:Paint(ui.Button_Quests, canAfford and "ButtonGreen" or "ButtonOrange")
  self:Paint(ui.Button_Play, canAfford and "ButtonTeal" or "ButtonGreen")
end

function HomeBars:ShowQuests()
  self.hasNews = false
  self:Refresh()
  UIManager.Instance:Open("PanelNewQuest")
end

function HomeBars:Play()
  if GameLevelManager.CurrentLevel > GameLevelManager.LevelCount then return CommonFunctions.ShowTip("UI_Level_NoMore") end
  ActivityUtil.TryOpenStartLevel()
end

return HomeBars
