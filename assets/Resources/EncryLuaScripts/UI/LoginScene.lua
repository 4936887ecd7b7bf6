-- The node of the first screen: it starts the loading, shows how far it is, and leads home.
local LoginScene = Class(Panel)

local PercentASecond = 140
local Hurry = 5 -- once all is loaded, nobody should wait for the bar

-- Downloads count to 100 by themselves; on the bar each has its stretch.
local UpdateShare, PacksBegin, PacksShare = 0.25, 25, 0.4

local timesLoaded = false -- once a process; a restart comes here again
local advised = false -- a restart asks no server, and tells the old advice

function LoginScene:Awake()
  self.goal, self.shown = 0, 0
  self.logsIn = not GameDataManager.Instance:WasOverwritten() -- else the game begins anew to show the server's save
  self.backdrop = GameAssetManager.LoadSprite("Pictures/HomeTitle"):Picture()
  self:Listen("OnLoadingChanged", self.OnProgress)
  self:Listen("OnSplitPackProgressChanged", function(_, data) self:OnProgress(data, PacksBegin + PacksShare * data.NewProgress) end)
  self:Listen("OnEvtCheckVersion", self.OnAdvice)
end

-- What outlives this scene holds all that the scene has brought.
function LoginScene:OnDestroy() self.backdrop:PutAway() end

function LoginScene:Start()
  GameLevelManager.ResetHiddenParam(false) -- the game may begin anew in the middle of a live event's level
  GameLevelManager.LeaveLevelClearScene()
  self:Say(self.ui.Text_Task, "UI_Load_Usual")
  self:Fill(self.ui.Image_Bar, 0)
  WwiseAudioManager.Instance:InitGlobalBank()
  self:After(0.2, self.PlayMusic) -- by then the player's switches hold
  if not timesLoaded then TimeConfiguration.TimeConfigurationInit() end
  timesLoaded = true
  -- Never skipping the login's steps: "main" would not run.
  ConstructManager.Instance:StartGameLoading(false, function() self:OnLoaded() end)
end

-- After a restart the last scene's music still plays, and the home would not begin its own anew.
function LoginScene:PlayMusic()
  local audio = WwiseAudioManager.Instance
  audio:StopBgm()
  audio:PlayBgm(WwiseAudioManager.BgmType.None, false)
  if Player().Setting.MusicVolume > 0 then PlaySound("UI_BGM") end
end

-- A bar that goes back looks like a fault: a stretch that lies behind it waits until the loading has caught up.
function LoginScene:OnProgress(data, goal)
  goal = goal or data.NewProgress * (data.SpecialLoadingTask and UpdateShare or 1)
  self.goal = math.max(self.goal, goal)
  local task = data.SpecialLoadingTask or data.NewText
  if task and task ~= "" then self:Show(self.ui.Text_Task, task) else self:Say(self.ui.Text_Task, "UI_Load_Usual") end
  if data.CurrentProgress then self:Show(self.ui.Text_Motto, Motto()) end -- the update is done by then
end

function LoginScene:OnAdvice(data)
  if data.VersionCheck == "Na" or data.VersionCheck == "Suggest" and advised then return end
  advised, self.advising = true, true
  local isForced = data.VersionCheck == "Force"
  UIManager.Instance:Open("PanelVersionTips", {
    isForced = isForced,
    onClose = function() self.advising = isForced end, -- the way to the store closes a forced one too
  })
end

-- That he has come this far, and who plays, once a server knows him.
local function TellReports()
  local isGuest, milestones = not Player():HasBindFacebook(), Tessel.Analytics.AnalyticsUtility
  milestones.AppLoad()
  SensorsAnalysisManager.Instance:LoginPlay()
  if not GameDataManager.Instance.IsLoginSuccess then return end
  if isGuest then
    milestones.LoginGuest()
    UPTraceAnalysisManager.GuestLogin()
  else
    milestones.LoginUserName()
  end
  Trackers.LoginType(AnalysisConstant.ELoginType[isGuest and "Tourist" or "FaceBook"])
  Trackers.LoginSuccessUserInfo()
end

function LoginScene:OnLoaded()
  UpltvFunctions.LeaveLevel(false) -- a restart may come days after the last win, which brings no gift any more
  Player():SaveData()
  self.loaded, self.goal = true, 100
  if self.logsIn then Guarded(TellReports) end
end

function LoginScene:Update()
  if self.shown ~= self.goal then
    self.shown = MoveTowards(self.shown, self.goal, PercentASecond * (self.loaded and Hurry or 1) * Clock.Delta())
    self:Fill(self.ui.Image_Bar, self.shown / 100)
    self:Say(self.ui.Image_Bar, "UI_Common_Percent", math.floor(self.shown))
  elseif self.loaded and not self.advising then
    UIEzSceneSwitcher.Instance:LoadScene("ConstructGame")
    self.loaded = false
  end
end

return LoginScene
