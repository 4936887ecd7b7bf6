-- Changes between scenes, behind a curtain. Scripts only call UIEzSceneSwitcher.Instance:LoadScene.

-- ---- The curtain: a panel that hides the change between two scenes. It isn't destroyed with the scene, and blocks all
-- presses until it is open again.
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

-- Starts to shut the curtain. Returns the animation track, so that callers can continue when it is complete. Call
-- Curtain.PrepareFor first: it sets what the curtain shows.
function ClassMubuController:ZipUp()
  self.drawn = true
  self.cloth:SetActive(true)
  local skin = ClassMubuController.LevelHardMB > 0 and "hard" or "house"
  self.cloth:Get(SkeletonImage):SetSkin(ClassMubuController.UseExtraMB ~= "" and "wheel" or skin)
  PlaySound("SceneSwitch")
  return self.cloth:Get(SkeletonImage):Play("shut", false)
end

-- Opens the curtain. When it is open, notifies the scenes of live events.
function ClassMubuController:Unzip()
  self.cloth:Get(SkeletonImage):Play("open", false):WhenComplete(function()
    self.drawn = false
    self.cloth:SetActive(false)
    self.picture:Unload()
    local trip = HawaiiTripSceneManager.Instance
    if trip then trip:OnMubuDisappear() end
    if Scenes.Active() == "PocketBuildingScene" then PocketBuildingSceneLocator.GetService():OnSceneMubuDone() end
  end)
end

-- Returns true once the scene can be shown. The home scene is built in many steps, one per frame, and the home itself
-- only appears in one of the last steps. New players also wait for the last step, which starts the opening: the first
-- picture that they see must be the beginning of the story.
local function IsSceneReady()
  if Scenes.Active() ~= "ConstructGame" or ConstructManager.Instance.IsInConstruct then return true end
  return RegionManager.Instance:Object():Active() and not Player().Info.IsNewUser
end

function ClassMubuController:OpenCurtainWhenSceneReady()
  self.behaviour:StartRoutine(function()
    Guarded(function()
      while not IsSceneReady() do coroutine.yield() end
    end)
    self:Unzip()
  end)
end

-- ---- Loading functions that C++ registers for a change from one scene to another.
LoadingScene = {}

local loadings = {}

function LoadingScene.RegisterLoadingCallback(fromScene, toScene, callback) loadings[fromScene .. ">" .. toScene] = callback end

-- Runs `start`, and calls `done` when the loading progress reaches 100%. If the game restarts before that, `done` is
-- never called, because the restart destroys the curtain and its listeners.
local function Load(start, curtain, done)
  local listener
  listener = curtain:Listen("OnLoadingChanged", function(_, data)
    if data.NewProgress < 100 then return end
    EventManager.RemoveListener(listener)
    done()
  end)
  start()
end

-- Loads a scene. The curtain must already be shut: UIEzSceneSwitcher:LoadScene shuts it, and so does C++ code that
-- calls this function directly. If the scene can't be loaded, the home scene opens instead. It is loaded in the same
-- way as after a level, because that also creates managers of the home scene that don't exist yet.
function UIManager:LoadScene(scene, from)
  if not scene or scene == "" then scene = "ConstructGame" end
  local switcher, curtain = Tessel.Construct.SceneSwitcher.Instance, ClassMubuController.Instance
  local function SwitchSceneAndOpenCurtain()
    -- Locks the tools that the player's level hasn't unlocked yet. Without tutorials, all tools are unlocked.
    if GameSetting.Instance.EnableTutorial then
      Guarded(TutorialBlackBoard.Instance.FetchServerDataReSetFlag, TutorialBlackBoard.Instance, Player().Info.Level)
    end
    switcher:SwitchScene(scene, function()
      if Scenes.Active() ~= scene and not from then return self:LoadScene("ConstructGame", "PuzzleGame") end
      if ClassMubuController.Instance == curtain then curtain:OpenCurtainWhenSceneReady() end
    end)
  end
  -- If the server's copy has replaced the save, restart from the first scene. Only there can the game ask the player
  -- about downloads: later, the curtain would hide the question.
  if not from and not RestarterManager.IsInFirstScene() and GameDataManager.Instance:WasOverwritten() then
    return RestarterManager.Instance:KillAndRestartGame()
  end
  local loading = loadings[(from or Scenes.Active()) .. ">" .. scene]
  if not loading then return SwitchSceneAndOpenCurtain() end
  switcher:SwitchScene("LoadingScene", function() Load(loading, curtain, SwitchSceneAndOpenCurtain) end)
end

UIEzSceneSwitcher = Class()
UIEzSceneSwitcher.Instance = setmetatable({}, UIEzSceneSwitcher)

-- Shuts the curtain, calls `action`, and then changes the scene. Does nothing if the curtain isn't open.
function UIEzSceneSwitcher:LoadScene(scene, action)
  if not ClassMubuController.IsOpen() then return end
  if not ClassMubuController.Instance or IsNull(ClassMubuController.Instance.object) then
    GameAssetManager.LoadPrefab("Prefabs/UI/CanvasMB"):Copy(UIManager.Instance.ui.gameObject)
  end
  Curtain.PrepareFor(scene)
  ClassMubuController.Instance:ZipUp():WhenComplete(function()
    if action then Guarded(action) end
    UIManager.Instance:LoadScene(scene)
  end)
end
