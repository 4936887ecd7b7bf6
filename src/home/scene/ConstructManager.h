#pragma once
#include "engine/core/Owned.h"
#include "engine/draw/Camera.h"
#include "engine/motion/tweens/Tween.h"
#include "engine/script/ScriptFunction.h"
#include "engine/script/ScriptTable.h"
#include "framework/Singleton.h"
#include "framework/scenes/ISceneSwitchListener.h"
#include "home/progress/PuzzleResultToConstruct.h"

namespace engine {
class Canvas;
class Image;
class TextGraphic;
class TouchCamera;
}  // namespace engine
namespace Protocol {
enum UpdateSuggestion : int;
}
namespace Tessel::Lua {
class LuaBehaviourPanel;
}
class CameraControl;
class HotUpdateController;
namespace Tessel::Construct {
class Person;
}
using Tessel::Construct::Person;
class Region;
class RepairData;
class SplitPackController;
class UIDraggableCamera;

/// Loads the game, enters and leaves the home, and is the door through which the home reaches its cameras and its
/// panel.
class ConstructManager : public MarlowFramework::Singleton<ConstructManager>,
                         public Tessel::Construct::ISceneSwitchListener {
 public:
  ConstructManager();
  ~ConstructManager() override;

  // ---- Loading. Scripts follow it by "OnLoadingChanged".
  /// The first call takes the long way, with updates, sheets and the player's data; later ones only set up the home.
  void StartGameLoading(bool canSkipLoginOperations = false, Callback<void()> onLoadingComplete = {});
  bool IsFinishLoading() const;
  void DispatchEvent(const std::string& eventName, const ScriptTable& tabMsg = {});
  SplitPackController& GetSplitPackController();

  // ---- Entering and leaving.
  void OnSceneEnter(const std::string& sceneName, const std::string& prevScene) override;
  void OnSceneExit(const std::string& sceneName, const std::string& nextScene) override;
  /// Makes the regions anew, over four frames, and puts the main actor and the camera at the start.
  void Reload(Callback<void()> onComplete = {});
  /// Builds facilities and the story's state anew, at once.
  void ForceReload();
  /// Greets the player at the next entry.
  void SetStartScreenplay(const std::string& name = "");
  /// One of these greets him when none is set.
  void AddStartScreenplay(const std::string& screenplayName);
  void RemoveStartScreenplay(const std::string& screenplayName);
  std::string GetRandomStartScreenplay() const;
  /// From the end of the entry until the home is left.
  PROPERTY bool IsInConstruct() const { return _isInConstruct; }
  /// Under the middle of the screen, else the last one that was.
  Ref<Region> GetCameraRegion();
  Vector3 CalcMainActorStartPosition() const;
  PROPERTY PuzzleResultToConstruct& PuzzleResult() { return _puzzleResult; }

  // ---- Cameras. Outside the home there are none, and every point converts to zero.
  PROPERTY Ref<Camera> GameCamera();
  PROPERTY Ref<CameraControl> CameraCtrl();
  PROPERTY Ref<Camera> UICamera();
  PROPERTY Ref<Camera> GameCameraRT();
  PROPERTY Ref<UIDraggableCamera> DraggableCamera() const { return _draggableCamera; }
  /// Whether the home takes touches.
  bool IsCameraAvailable();
  void SetCameraAvailable(bool isAvailable);
  void SetLongPressDelay(float delay);
  PROPERTY Vector3 ScreenCenterWorldPosition();
  Vector3 ScreenToWorld(Vector3 p);
  Vector3 WorldToScreen(Vector3 p);
  Vector3 WorldToCanvas(Vector3 p);
  /// At the listener's depth.
  Vector3 WorldPositionToAudioPosition(Vector3 p);
  /// Against the plane z = 0.
  bool Raycast(Vector3 screenPos, Vector3& hit);
  bool IsPointInCamera(Vector3 p);
  bool IsBoundsInCamera(const Bounds& b);

  // ---- Persons, and taps in quick succession.
  /// Made when missing.
  PROPERTY Ref<Person> MainActorPerson();
  PROPERTY Ref<Person> DoggyActorPerson();
  void DoWhileClick();
  /// 0 once the run of taps is over.
  int GetHighFreqClickCount() const;
  void ShowHighFrequenceClickText(int clickCount);
  /// Hides the persons and holds the screenplays, while panels need the house for themselves: until each has taken back
  /// his own reason, or the home is left.
  void PauseGameplay(const std::string& reason = "");
  void ResumeGameplay(const std::string& reason = "");

  // ---- The home's panel. A talk's content is a text id, whose words turn their page at each "|".
  void PanelConstructShowTalk(const std::string& content, Ref<Transform> transTalker,
                              Callback<void()> onTalkComplete = {}, bool pIsAutoDestroy = true);
  void PanelConstructPersonTalk(const std::string& content, Ref<Person> person, Callback<void()> onTalkComplete,
                                bool pIsAutoDestroy, float autoCloseTime);
  void PanelConstructHideTalk(Ref<Transform> transTalker);
  void PanelConstructClearTalkQueue();
  void PanelConstructShowWarning(const std::string& content, Vector3 worldPos);
  void PanelConstructSetArrowVisible(bool pVisible, Vector3 worldPos);
  void PanelConstructSetScreenplayBlock(bool isBlock);
  PROPERTY bool IsScreenplayBlock() const { return _isScreenplayBlock; }
  void ShowNewQuestNotification(const std::string& questID, int index, bool isLeft);
  void HideNewQuestNotification(bool withDelay);
  /// A circle closes on the point, and opens again.
  void SetLaterEffectVisible(bool isVisible, Vector3 worldPos, const std::string& strContent,
                             Callback<void()> onComplete = {});
  void SetFadeEffectVisible(bool isVisible, Colour fadeColor, float fadeDuration, const std::string& strContent,
                            Callback<void()> onComplete = {});

  // ---- Other panels.
  /// While one is showing, another is not: its callback comes at once, and there is no panel.
  Ref<Transform> ShowComic(const std::string& pComicId, Callback<void(std::string)> pOnComicFinish,
                           const std::string& questId);
  void ShowComic(const std::string& pComicId, Callback<void(std::string)> pOnComicFinish, const std::string& questId,
                 float contentHeight);
  void OnComicFinish(const std::string& comicId);
  PROPERTY bool IsComicProcessing() const { return _isComicProcessing; }
  /// The callbacks get a style. These two give false when there is no such panel.
  bool ShowRepairSelect(const RepairData& repairData, bool isInScreenplay, Callback<void(std::string)> onIndexChange,
                        Callback<void(std::string)> onConfirm, Callback<void()> onCancel);
  bool ShowDecorateBuy(const std::string& groupId, Ref<Tracked> activity, const std::string& progressBarName,
                       Callback<void(std::string)> onConfirm, Callback<void()> onCancel);

  static constexpr const char* MainActor = "Ansel";
  static constexpr const char* DoggyActor = "Dog";
  static constexpr const char* BirdActor = "bird";

  bool IsScenePreview = false;  // no ambient plots, and a double tap plays a facility's effects
  bool IsComicSkiping = false;
  int HighFreqClickCount = 0;
  float _lastClickTime = -1;
  Ref<Camera> UICameraRT;
  Ref<Image> ImageEffectFade;
  Ref<TextGraphic> TxtEffectFade;
  Ref<Tessel::Lua::LuaBehaviourPanel> LuaPanelRenderTexture;
  // For scripts and tools only.
  std::vector<std::string> ConstructFacilityTestList;
  std::string StartPositionStr;
  bool IsFacilityClickBlink = false;
  bool IsJumpScreenplay = false;
  Ref<Canvas> CanvasEffect;
  Ref<Image> ImageLaterCircle;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnPause(bool isPause) override;

 private:
  Routine CrCheckBeforeLoad(bool canSkipLoginOperations, Callback<void()> onLoadingComplete);
  Routine CrLoadGameData(Callback<void()> onLoadingComplete, bool smooth);
  Routine StepLoadAgain();
  Routine StepHotUpdate();
  Routine ShowUpdateOnItsWay();
  Routine StepAwaitUpdate(std::string version);
  Routine StepLoadConfig();
  Routine StepInitUserData();
  void StepStartFetchGameVersion();
  void StepStartLogin();
  Routine StepEndLogin(float patience);
  static Routine StepHearServer();
  Routine StepSplitPack(bool isServerSilent);
  void StepOtherMisc();
  Routine StepInitConstruct(bool smooth);
  Routine CreateRegionManager();
  void StepPoolboss();
  Routine StepEndFetchGameVersion(Callback<void()> onLoadingComplete);
  void BroadCastLoadingProgress(int progress, const std::string& newText = "");
  void ResetBroadCastLoadingProgress(int progress);

  Routine CrEnterConstruct();
  void StageOpenConstrctuPanel();
  void StageInitCamCtrl(Vector3 start);
  void StageEnterConstructInitMainActor(Vector3 start);
  void StageRaiseTutorialEvent();
  void StageInitMiscConfig();
  void StageInitRenderTextureCamera();
  Routine StageStartComicEffectInit();
  void StageEnterConstructSetWwise();
  Routine StageSetEnterScreenPlay();
  // ---- Each gives whether it greets the player.
  bool InviteToFirstLevel();
  bool InviteToRate();
  bool PlayStartScreenplay();
  void SpeakOfTheLevel();
  void PlayBeforeThePopUps(const std::string& screenplay);
  void StageEnterConstructPostprocessing();
  void StopEntry();
  void ClearOverlays();
  Routine CrReload(Callback<void()> onComplete);
  void RebuildRegions(bool atHome);
  void ResetPersonsAndCamera();
  void CheckCameraRegion();

  /// True when the home's camera is known afterwards.
  bool CheckCameraComponent();
  Ref<Transform> OpenComic(const std::string& comicId, Callback<void(std::string)> onFinish, ScriptTable data);
  void EndFade();

  static constexpr float START_POSITION_RANGE = 225;  // squared
  static constexpr float CameraCheckUpdateInterval = 1;
  static constexpr float HighFreqClickTextInterval = 1.5f;
  static constexpr float ContinousClickTime = 0.3f;
  static constexpr const char* RegionManagerFrame =
      "Assets/AssetConstruct/Resources/Prefab/Region/RegionManagerFrame.prefab";
  static constexpr const char* OpeningScreenplay = "lobby_d1_0_openning";

  Owned<HotUpdateController> _hotUpdateController;
  std::unique_ptr<SplitPackController> _splitPackController;
  Protocol::UpdateSuggestion _updateSuggestion{};
  Running _loading;
  bool _isPreChecked = false;
  bool _isFetchedGameVersion = false;
  bool _isFinishLoading = false;

  Running _entry;
  bool _isFirstEnter = true;
  bool _isInConstruct = false;
  bool _canShowEnterConstrctPopPanels = true;
  std::optional<Vector3> _mainActorPositionSave;
  std::string _startScreenplayName;
  std::vector<std::string> _startScreenplayList;
  PuzzleResultToConstruct _puzzleResult;
  Ref<Region> _currentCameraRegion;
  float _cameraCheckUpdateTime = 0;

  Ref<TouchCamera> _touchCamera;
  Ref<CameraControl> _cameraControl;
  Ref<UIDraggableCamera> _draggableCamera;
  Ref<Camera> _uiCamera, _gameCameraRT;
  float _highFreqClickTextTime = -HighFreqClickTextInterval;
  OrderedSet<std::string> _reasonsToPause;

  ScriptTable _panelConstructInstance;
  bool _isScreenplayBlock = false;
  Callback<void(std::string)> _onComicFinish;
  bool _isComicProcessing = false;
  bool _isCameraAvailableBeforeComic = false;
  Tween _fade;
  bool _fadesIn = false;
  Callback<void()> _onFadeComplete;
};
