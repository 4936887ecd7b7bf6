#pragma once
#include "events/ActivityBase.h"
#include "framework/SimpleSingleton.h"

class ActivityBaseInfoSheet;
class ActivityEntityBase;
class UnbiasedTimeAdjustEvent;
namespace Protocol {
class ActivityBaseInfo;
}

/// Knows all live events: makes those that the sheets and the server tell of, ticks them, and pays their stages. An id
/// without an event answers as a closed one.
class ActivityManager : public SimpleSingleton<ActivityManager> {
 public:
  static constexpr const char* LOG_TAG = "[Activity Manager]";
  static constexpr const char* MAIN_THREAD = "Act_MainThread";
  static constexpr const char* LANTERN = MAIN_THREAD;
  static constexpr const char* ROCKET_LEAGUE = "Act_RocketLeague";
  static constexpr const char* HAWAIITRIP = "Act_HawaiiTrip";
  static constexpr const char* INFINITE_LEVEL = "Act_InfiniteLevel";
  static constexpr const char* POCKET_BUILDING = "Act_PocketBuilding";
  static constexpr const char* SAFEBOX = "Act_Safebox";
  static constexpr const char* Flower = "Act_FlowerDecoration";
  static constexpr const char* Shuriken = "Act_Shuriken";
  static constexpr const char* CONSTRUCT_ACT_START_PREFIX = "Act_Construct_";
  static constexpr const char* CONSTRUCT_CHRISTMAS_2019 = "Act_Construct_Christmas_2019";
  static constexpr const char* CONSTRUCT_CHRISTMAS_2019_DOUBLE = "Act_Construct_Christmas_2019_Double";
  static constexpr const char* CONSTRUCT_LUNARFESTIVAL_2020 = "Act_Construct_LunarFestival_2020";
  static constexpr const char* CONSTRUCT_DOUBLE = "Act_Double_Construct";
  static constexpr const char* SUBLINE_CONSTRUCT_ACT_START_PREFIX = "Act_SublineConstruct_";
  static constexpr const char* SUBLINE_CONSTRUCT_HAWAII_2020 = "Act_SublineConstruct_Hawaii_2020";
  static constexpr const char* GIFT_ACT_START_PREFIX = "ACT_GIFT";
  static constexpr const char* ACT_GIFT_HALLOWEEN_2019 = "ACT_GIFT_HALLOWEEN_2019";
  static constexpr const char* ACT_GIFT_CHRISTMAS_2019_1 = "ACT_GIFT_CHRISTMAS_2019_1";
  static constexpr const char* ACT_GIFT_CHRISTMAS_2019_2 = "ACT_GIFT_CHRISTMAS_2019_2";
  static constexpr const char* ACT_GIFT_CHRISTMAS_2019_3 = "ACT_GIFT_CHRISTMAS_2019_3";
  static constexpr const char* ACT_GIFT_NEWYEAR_2020 = "ACT_GIFT_NEWYEAR_2020";
  static constexpr const char* ACT_GIFT_LunarFestivalGift_2020_1 = "ACT_GIFT_LUNARFESTIVAL_2020_1";
  static constexpr const char* ACT_GIFT_LunarFestivalGift_2020_2 = "ACT_GIFT_LUNARFESTIVAL_2020_2";
  static constexpr const char* ACT_GIFT_LunarFestivalGift_2020_3 = "ACT_GIFT_LUNARFESTIVAL_2020_3";

  ActivityManager();
  ~ActivityManager() override;
  void Init() override;
  void Destroy() override;

  // ---- The registry. An event is found here from before its own Init.
  Ref<ActivityBase> GetActivity(const std::string& activityId) const;
  /// None when it is of another class.
  template <class T>
  Ref<T> GetActivity(const std::string& activityId) const {
    return Ref<T>(dynamic_cast<T*>(GetActivity(activityId).Get()));
  }
  Ref<ActivityBase> GetActivity(const std::string& activityId, const std::string& className) const;
  Ref<ActivityEntityBase> GetActivityEntity(const std::string& activityId) const;
  bool HasActivity(const std::string& activityId) const;
  /// In the order in which they came; the list outlives changes of the registry.
  std::vector<Ref<ActivityBase>> GetAllActivities() const;
  PROPERTY Shared<const ActivityBaseInfoSheet> ActivityBaseInfoConfig() const;
  /// The clock of all events. It stands from a win's last move until the player leaves the level: an event may end
  /// during the last bonus, or while he is shown what the win has brought.
  PROPERTY int TimeNow() const;
  /// A win was decided, the level is left, or another save has come.
  void LookForOpenWin();

  // ---- Making and ending.
  /// Makes them anew from the player's record.
  void InitActivityData();
  void LoadLocalActivity();
  void DestroyAllActivity();
  void CleanAndLoadAllActivity();
  void Reset();
  /// Empties the player's record. Events in memory go on, and save themselves again.
  void ResetAllActivityAndClearData();

  // ---- The server's word.
  Ref<ActivityNetStateComponent> GetActivityNetState(const std::string& activityId) const;
  /// It has answered since the game started.
  PROPERTY bool HasRemoteAnswered() const;
  /// Only the server's next answer can bring it back.
  bool IsAwaited(const std::string& activityId) const;
  /// Those in which the player takes part.
  std::vector<std::string> AwaitedActivities() const;
  void LoadRemoteActivity();
  /// The player has got another name from the server since it was asked last.
  void AskAsThisPlayer();
  /// Asks again, unless that was done a moment ago.
  void RefreshRemoteActivityByTime();
  /// Applies what it said before to the same player, or asks.
  void RefreshRemoteActivityByData();
  void OnRemoteActivityState(const std::vector<Protocol::ActivityBaseInfo>& states);
  void OnRemoteActivityStateForEditor(const std::vector<Protocol::ActivityBaseInfo>& states);

  // ---- Once a second, and on demand.
  void UpdateAllActivity();
  void UpdateActivity(const std::string& activityId);
  void ReloadActivityConfig();

  // ---- Joining and rewards. Each of these saves.
  void JoinActivity(const std::string& activityId);
  /// Pays a completed stage, once.
  void SendReward(const std::string& activityId, int stageId, bool runPlay);
  /// Its screenplay plays when the player next comes home.
  void RunSuccessPlay(const std::string& activityId);

  // ---- One event's state and time.
  int GetActivityState(const std::string& activityId) const;
  int GetSecondsToClose(const std::string& activityId) const;
  int GetSecondsToOpen(const std::string& activityId) const;
  bool IsActivityClosed(const std::string& activityId) const;
  bool IsActivityCompleted(const std::string& activityId) const;
  bool IsActivityInNotice(const std::string& activityId) const;
  bool IsActivityOpen(const std::string& activityId) const;
  bool IsActivityOpened(const std::string& activityId) const;
  bool IsActivityNotClosed(const std::string& activityId) const;

  // ---- Its stages, by their position from 0.
  int GetActivityStageCount(const std::string& activityId) const;
  bool IsStageCompleted(const std::string& activityId, int index) const;
  int GetActivityStageProgressPercent(const std::string& activityId, int index) const;
  int64_t GetTotalActivityProgress(const std::string& activityId) const;
  int64_t GetTotalActivityGoalQuantity(const std::string& activityId) const;
  /// Of all stages up to this one.
  int64_t GetActivityStageAccumulateProgress(const std::string& activityId, int index) const;
  int64_t GetActivityStageAccumulateGoalQuantity(const std::string& activityId, int index) const;
  /// The rows of those that wait for their reward.
  std::vector<Shared<const ActivityStageInfoData>> GetAllCompletedStages(const std::string& activityId) const;

  // ---- Its own data.
  Shared<IActivityMiscData> GetActivityMiscData(const std::string& activityId) const;
  Shared<IActivityMiscData> CreateActivityMiscData(const std::string& activityId) const;
  void SetActivityMiscData(const std::string& activityId, Link<const IActivityMiscData> data);
  void ResetActivityMiscData(const std::string& activityId);
  Shared<IActivityPopGift> GetActivityPopGift(const std::string& activityId) const;
  Shared<IActivityPopGift> GetActivityPopGift(const Shared<IActivityMiscData>& data) const;

  // ---- While the player enters the home (ActivityManager.Home.cpp).
  void OnPreConstructEnter();
  /// hasScreenPlay turns true when a screenplay was started.
  void ActivityEnterScreenplay(bool& hasScreenPlay);
  /// Joins every event that can be joined. With skip no screenplay starts.
  bool RunActivityPlay(bool skip);
  /// Each opens a panel when one is due, and tells whether it did.
  std::vector<Callback<bool()>> GetPopupPanelList();
  bool OpenStartPanel(const std::string& activityId);
  bool PlayStartPlot(const std::string& activityId, bool skip, Callback<void(bool, const std::string&)> callback = {},
                     bool skipPanel = false);
  bool PlayEndPlot(const std::string& activityId, bool skip, Callback<void(bool, const std::string&)> callback = {});
  bool PlaySummaryPlot(const std::string& activityId);
  bool StartLevelSuccessPlay(const std::string& activityId);
  void ClearActivityPlay();
  void CallActivityPlotHandler(const std::string& handlerName);

 private:
  bool HandleStartPlay(bool skip);
  std::vector<Ref<ActivityBase>> JoinAll();
  bool HasBegun(const ActivityBase& activity) const;
  bool Join(ActivityBase& activity);
  static void JoinAtHome(ActivityBase& activity);
  std::string Greet(const std::vector<Ref<ActivityBase>>& events);
  void OnGreeted(const std::string& activityId);
  void ResumeLessons(const std::vector<Ref<ActivityBase>>& events) const;
  bool HandleSummaryPlay(bool skip);
  bool TakeLeave(ActivityBase& activity, bool skip);
  bool HandleActivitySelfScreenplay(bool skip);
  bool HandleLevelSuccessPlayQueue(bool skip);
  bool HandleActivitySelfCancelableScreenplay(bool skip);

  void ForEachActivity(std::string_view what, void (*step)(ActivityBase&));
  void CreateLocalActivity(const std::string& activityId);
  void Begin(Shared<ActivityBase> activity, Shared<const Protocol::ActivityData> data);
  static void End(std::vector<Shared<ActivityBase>> leaving);
  int OnRemoteAnswer(const Bytes& data);
  void LoadActivityDataFromRemoteState(const std::string& activityId);
  void BeginRemote(Shared<ActivityBase> activity, Shared<const Protocol::ActivityData> data);
  bool IsWaitingForRemote() const;
  void ShortenPause();
  void OnClockSet(const UnbiasedTimeAdjustEvent& e);

  bool _isLocalActivityLoaded = false;
  int _lastUpdateTime = 0;
  std::optional<int> _timeOfOpenWin;
  Table<std::string, Shared<ActivityBase>> _activityDict;
  Table<std::string, std::unique_ptr<ActivityNetStateComponent>> _activityNetStateDict;
  int _generation = 0;                     // counts how often all events were ended
  std::vector<Ref<ActivityBase>> _walked;  // kept, for they are walked every second
  int _curFrameCount = -1;
  std::string _askedAs;  // the player's name in the last question
  bool _hasRemoteAnswered = false;
  OrderedSet<std::string> _unanswered;  // events whose own question to the server is open, or has failed
  // While an event waits for the server's word, it is asked again after growing pauses, in seconds. None is long, for
  // he may have a line again.
  static constexpr int ShortestPause = 10, LongestPause = 60;
  int _askPause = ShortestPause;
  int _nextAskTime = 0;
  OrderedSet<std::string> _startPanelOpenRecord;  // those whose start was handled since the game started
  std::vector<std::string> _successQueueToRun;
  /// They greet the player by themselves.
  OrderedSet<std::string> SelfHandledActivity = {ROCKET_LEAGUE};
  /// Their first start screenplay leads into a tutorial.
  OrderedSet<std::string> FirstStartSpotTutorialActivity = {CONSTRUCT_LUNARFESTIVAL_2020,
                                                            SUBLINE_CONSTRUCT_HAWAII_2020};
};
