-- From scene to scene, behind the curtain. Scripts change scenes only by UIEzSceneSwitcher.Instance:LoadScene.

-- ---- The curtain. It outlives scenes, and swallows presses until it is open again.
ClassMubuController = Class(Panel)

function ClassMubuController.IsOpen() return not (ClassMubuController.Instance and ClassMubuController.Instance.drawn) end

function ClassMubuController:Awake()
  ClassMubuController.Instance = self
  self.cloth = self.ui.Transform_TransCloth:Object()
  self.picture = GameAssetManager.LoadSprite("Pictures/Curtain"):Picture()
end

function ClassMubuController:OnDestroy()
  if ClassMubuController.Instance == self then ClassMubuController.Instance = nil end
end

-- Gives the track on which callers hang their next step. Curtain.Dress has set what the medallion shows.
function ClassMubuController:ZipUp()
  self.drawn = true
  self.cloth:SetActive(true)
  local skin = ClassMubuController.LevelHardMB > 0 and "hard" or "house"
  self.cloth:Get(SkeletonImage):SetSkin(ClassMubuController.UseExtraMB ~= "" and "wheel" or skin)
  PlaySound("SceneSwitch")
  return self.cloth:Get(SkeletonImage):Play("shut", false)
end

function ClassMubuController:Unzip()
  self.cloth:Get(SkeletonImage):Play("open", false):WhenComplete(function()
    self.drawn = false
    self.cloth:SetActive(false)
    self.picture:PutAway()
    local trip = HawaiiTripSceneManager.Instance
    if trip then trip:OnMubuDisappear() end
    if Scenes.Active() == "PocketBuildingScene" then PocketBuildingSceneLocator.GetService():OnSceneMubuDone() end
  end)
end

-- The home is entered in steps of a frame each, however long a frame takes, and the house comes late among them.
local function IsSceneThere()
  return Scenes.Active() ~= "ConstructGame" or RegionManager.Instance:Object():Active() or ConstructManager.Instance._isInConstruct
end

function ClassMubuController:UnzipWhenThere()
  self.behaviour:StartRoutine(function()
    Guarded(function()
      while not IsSceneThere() do coroutine.yield() end
    end)
    self:Unzip()
  end)
end

-- ---- What some ways between two scenes have to load.
LoadingScene = {}

local loadings = {}

function LoadingScene.RegisterLoadingCallback(fromScene, toScene, callback) loadings[fromScene .. ">" .. toScene] = callback end

-- A restart destroys the curtain, and with it the wait.
local function Load(start, curtain, done)
  local listener
  listener = curtain:Listen("OnLoadingChanged", function(_, data)
    if data.NewProgress < 100 then return end
    EventManager.RemoveListener(listener)
    done()
  end)
  start()
end

-- The curtain is shut. Compiled code that has shut it itself joins here. A scene that cannot be loaded leads home, by the
-- way from a level: that one builds whatever has to stand there.
function UIManager:LoadScene(scene, from)
  if not scene or scene == "" then scene = "ConstructGame" end
  local switcher, curtain = Tessel.Construct.SceneSwitcher.Instance, ClassMubuController.Instance
  local function Enter()
    -- Without tutorials no tool waits for one.
    if GameSetting.Instance.EnableTutorial then
      Guarded(TutorialBlackBoard.Instance.FetchServerDataReSetFlag, TutorialBlackBoard.Instance, Player().Info.Level)
    end
    switcher:SwitchScene(scene, function()
      if Scenes.Active() ~= scene and not from then return self:LoadScene("ConstructGame", "PuzzleGame") end
      if ClassMubuController.Instance == curtain then curtain:UnzipWhenThere() end
    end)
  end
  -- Another save begins in the first screen. Only there can it be asked for packs: the curtain hides every question.
  if not from and not RestarterManager.IsInFirstScene() and GameDataManager.Instance:WasOverwritten() then
    return RestarterManager.Instance:KillAndRestartGame()
  end
  local loading = loadings[(from or Scenes.Active()) .. ">" .. scene]
  if not loading then return Enter() end
  switcher:SwitchScene("LoadingScene", function() Load(loading, curtain, Enter) end)
end

UIEzSceneSwitcher = Class()
UIEzSceneSwitcher.Instance = setmetatable({}, UIEzSceneSwitcher)

-- The action runs when the curtain is shut. A call while it is not open is ignored.
function UIEzSceneSwitcher:LoadScene(scene, action)
  if not ClassMubuController.IsOpen() then return end
  if not ClassMubuController.Instance or IsNull(ClassMubuController.Instance.object) then
    GameAssetManager.LoadPrefab("Prefabs/UI/CanvasMB"):Copy(UIManager.Instance.ui.gameObject)
  end
  Curtain.Dress(scene)
  ClassMubuController.Instance:ZipUp():WhenComplete(function()
    if action then Guarded(action) end
    UIManager.Instance:LoadScene(scene)
  end)
end
