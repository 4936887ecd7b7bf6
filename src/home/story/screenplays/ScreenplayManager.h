#pragma once
#include "framework/Singleton.h"
#include "home/story/screenplays/ScreenplayInfo.h"

class ActorController;

/// A request that waits for the end of a pause.
class ScreenplayThread {
 public:
  std::string ScreenplayName;
  Callback<void(bool, const std::string&)> OnScreenplayComplete;
};

/// Plays the home's short scenes, each as a child of its own object. A callback hears whether its screenplay was cut
/// short, and its name. It never comes for a waiting request that a newer one with a common actor has pushed out, for a
/// screenplay that was started again while it ran, or when the home is left.
class ScreenplayManager : public MarlowFramework::Singleton<ScreenplayManager> {
 public:
  void StartScreenplay(const std::string& name, Callback<void(bool, const std::string&)> onComplete = {});
  /// Past block and pause. None when there is no such template.
  Ref<ActorController> LoadScreenplay(const std::string& screenplayName,
                                      Callback<void(bool, const std::string&)> onComplete);
  /// Folders before the name are ignored.
  Ref<ActorController> LoadScreenplay(const std::string& screenplayName);
  void OnScreenplayCompleteSelf(Ref<ActorController> controller, bool isInterrupt);
  void BroadcastEvent(const std::string& eventName);
  /// Cuts short all that run. What their callbacks start goes on.
  void ClearScreenplay();

  /// Holds back new screenplays; those that run go on.
  void DoPause();
  void DoResume();
  PROPERTY bool IsPaused() const { return _isPaused; }
  /// It runs, or waits for the end of a pause.
  bool IsPlaying(const std::string& name) const;
  bool HasWaitScreenPlay() const;
  /// While it is set, requests are answered at once and nothing plays.
  PROPERTY bool IsBlockScreenplay() const;
  void SetIsBlockScreenplay(bool isBlock);

  /// Once a process.
  static void LoadScreenplayInfo();
  /// In any letter case. None, with a log line, for an unknown name.
  Shared<const ScreenplayInfo> GetScreenplayInfo(const std::string& name);
  /// What its words take for granted holds. Whoever chooses among scenes asks.
  static bool IsTrueNow(const std::string& name);
  /// They have an actor in common.
  bool IsConflict(const std::string& first, const std::string& second);
  /// In a screenplay that runs or waits. It takes its people only when it comes to them.
  bool IsCast(const std::string& personId);

  static constexpr const char* PrefabPath = "Assets/AssetConstruct/Resources/Screenplay";
  static constexpr const char* ConfAssetPath = "Assets/AssetConstruct/Resources/Configure/screenplay_conf.asset";
  static inline bool sIsAwaked = false;
  std::vector<Ref<ActorController>> ActorControllerList;  // oldest first

 protected:
  void OnWake() override;
  void OnDestroyed() override;

 private:
  static Asset<SceneObject> LoadTemplate(const std::string& name);

  bool _isPaused = false;
  bool _isBlockScreenplay = false;
  Table<Ref<ActorController>, Callback<void(bool, const std::string&)>> _onScreenplayCompleteDict;
  std::vector<ScreenplayThread> _currentWaitScreenplayList;
  OrderedSet<std::string> _loadedAhead;  // plots come again and again
  static inline std::optional<Table<std::string, Shared<const ScreenplayInfo>>> _screenplayInfoDict;
};
