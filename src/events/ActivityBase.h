#pragma once
#include "engine/core/Owned.h"
#include "events/ActivityMiscData.h"
#include "events/FailInfoConfig.h"
#include "events/stages/ActivityStageBase.h"
#include "events/time/IActivityType.h"

class ActivityContentInfoData;
class ActivityFailConditionInfoData;
class ActivityNetStateComponent;
class ActivityStageInfoData;
namespace Protocol {
class ActivityData;
class LoginResponse;
}  // namespace Protocol

/// A run of an event that this device times by itself, from the moment of joining.
struct ForceLocalActData {
  bool IsInLocalAct = false;
  int Sn = 0;  // of the row last played; 0 before any
  int EndTimeStamp = 0;
};

/// A live event that fetches data of its own from the server before it begins.
class INetDataActivity {
 public:
  virtual ~INetDataActivity() = default;
  virtual void SendNetDataRequest(Callback<void()> onSuccess) = 0;
};

/// Marks the events whose runs the server tells.
class INetStateActivity {
 public:
  virtual ~INetStateActivity() = default;
};

/// A live event: how far its run has come, its stages, and what is saved of both. When it is open is for its
/// ActivityType to say. The manager makes it, ticks it once a second and destroys it; others keep a Ref or its id, for
/// events are made anew after every cloud save.
class ActivityBase : public Tracked {
 public:
  static constexpr const char* LogTagPrefix = "[activity]";

  ActivityBase();
  ~ActivityBase() override;

  std::string ActivityId;
  bool HasNotified = false;    // the notice panel of this run was shown
  bool HasSummarized = false;  // so was its summary
  int JoinTimes = 0;
  int UngreetedTimes = 0;     // runs that he has joined since he heard a greeting to its end
  bool HasComeAlone = false;  // he has played in this run before one
  int CompletedTimes = 0;     // how often the last stage was reached
  std::string Misc;           // JSON of the event's own data
  bool InDelayClosePeriod = false;
  Owned<FailInfoConfig> FailInfo;                    // none without a row
  Shared<GameActivity::IActivityType> ActivityType;  // never none
  PROPERTY std::string LOG_TAG() const;

  // ---- Life. The data is the player's record of this event, or none.
  virtual void Init(Shared<const Protocol::ActivityData> data);
  /// The server's state has arrived again.
  virtual void ReloadActivity(Shared<const Protocol::ActivityData> data);
  /// A UTC day has begun.
  void ReloadConfig();
  /// Saves nothing: by now the record may be another player's.
  virtual void Destroy();
  /// Begins a new run. Counters and Misc stay.
  virtual void Reset();
  /// Begins a new run because the clock says so. It can be wrong, and then wrong again, so the last runs that the
  /// player had joined are kept.
  void EndRun();
  /// The clock is back in a kept run, which he had joined between these times: it goes on. False without one.
  bool ResumeRun(int from, int to);
  virtual void OnLoginResponse(const Protocol::LoginResponse& response);
  /// A goal of a stage has moved.
  virtual void StageChangeCallback();
  /// Something that goals count, and that the others have heard of already.
  virtual void HearAlone(const AttribEvent& e);
  /// The state follows the clock, the stages follow the state.
  void Update();
  void Update(bool shouldSave, bool shouldStageChangeCallback);

  // ---- The state of the run.
  PROPERTY virtual bool Enabled() const;
  virtual void SetEnabled(bool value);
  PROPERTY bool StageEnabled() const;
  /// Halts the stages while the event goes on.
  void SetStageEnabled(bool value);
  PROPERTY EActivityState ActState() const;
  void SetActState(EActivityState value);
  PROPERTY uint32_t ActivitySn() const;
  void SetActivitySn(uint32_t value);
  /// The joined run is the one that goes on now.
  PROPERTY bool IsActivityInCurrentSn() const;
  // All of these ask for an enabled event, and those about an open one for the current run.
  PROPERTY bool IsOpen() const;
  PROPERTY bool IsOpened() const;     // or later
  PROPERTY bool IsCompleted() const;  // or rewarded
  PROPERTY bool IsNotClosed() const;
  PROPERTY bool IsClosed() const;
  PROPERTY bool IsNotEnableOrClosed() const;

  // ---- By the clock alone.
  PROPERTY int TimeNow() const;
  PROPERTY bool IsInOpenPeriod() const;
  PROPERTY bool IsInRewardPeriod() const;
  /// He can still take part, or buy what it sells.
  virtual bool IsOnOffer() const;
  /// From the notice to the end of the reward period.
  PROPERTY bool IsNotInClosePeriod() const;
  PROPERTY bool IsInCurrentOpenPeriod() const;
  PROPERTY bool IsInCurrentRewardPeriod() const;
  PROPERTY bool IsPrerequisiteComplete() const;
  PROPERTY bool IsAfterRewardPoint() const;
  PROPERTY int SecondsToOpen() const;
  PROPERTY int SecondsToClose() const;
  /// None while the server has not told of this event.
  PROPERTY Ref<ActivityNetStateComponent> NetActivityState() const;
  PROPERTY const std::string& ParentActivity() const;

  // ---- An event whose prerequisite fails can stay for a while.
  PROPERTY int DelayCloseTime() const;
  void SetDelayCloseTime(int value);
  PROPERTY bool AllowDelayClose() const;
  PROPERTY int RestDelayCloseTime() const;
  int GetRestDelayCloseTime() const;
  bool TestDelayClose() const;
  void CloseDelayClose();

  // ---- Joining.
  PROPERTY bool IsFirstTimeJoin() const;
  /// He takes part, and has not been told yet what it is about.
  bool IsGreetingDue() const;
  /// Enough is left of its run to invite him.
  bool HasTimeToPlay() const;
  /// A run in which he has won something is over, and he has not been told.
  bool IsSummaryDue() const;
  /// In this run. Nobody takes leave of whom he has not met.
  bool WasGreeted() const { return UngreetedTimes == 0 && !HasComeAlone; }
  bool CanJoinActivity() const;
  /// He has been home since this run began, where it shows itself.
  bool HasJoined() const;
  /// The manager's saves as well.
  bool JoinActivity();
  /// Looks for another time type when the present one has come to its end.
  void CheckAvailableType();
  /// It takes part in a run of the server's, which has not told of any since the game started.
  bool IsWaitingForServer() const;
  void SetConfigWithType();
  /// The server's state of this event was brought up to date.
  void OnNetActState();

  // ---- Stages, in the order of their rows. Positions count from 0; outside the list all figures are 0.
  PROPERTY int StageCount() const;
  Ref<ActivityStageBase> GetStage(int stageId) const;
  Ref<ActivityStageBase> StageAt(int index) const;
  int64_t GetProgress(int index) const;
  int64_t GetGoalQuantity(int index) const;
  int GetProgressPercent(int index) const;
  int64_t GetTotalProgress() const;
  int64_t GetTotalGoalQuantity() const;
  // Completed ones wait for their reward.
  Ref<ActivityStageBase> GetCompletedStage() const;
  std::vector<Ref<ActivityStageBase>> GetAllCompletedStages() const;
  Ref<ActivityStageBase> GetLastRewardedStage() const;
  bool IsStageAllCompleteOrReward() const;
  void OnStageRewarded(ActivityStageBase& stage);
  /// For goals that only the event itself can count: those that ask for no more are behind him. After the last one he
  /// is no longer invited.
  void PassStages(int64_t reached);

  // ---- Rows; none where the sheet has none.
  Shared<const ActivityContentInfoData> GetActContentConfig() const;
  Shared<std::vector<Shared<const ActivityStageInfoData>>> GetActStageConfig() const;
  Shared<const ActivityFailConditionInfoData> GetActFailConditionConfig() const;

  // ---- What is saved.
  /// Into the player's record. One like the stored one is not written again.
  void SaveActivityData();
  Protocol::ActivityData GetData() const;
  void SetData(Link<const Protocol::ActivityData> data);
  void SaveMiscData(Link<const IActivityMiscData> data);
  void SetMiscData(const std::string& misc);
  /// None for an empty text. One that cannot be read counts as absent: newWhenNull gives a fresh object for it.
  Shared<IActivityMiscData> GetMiscData(bool newWhenNull = false) const;
  /// The stored one, if one of its class can be read.
  template <class T>
  Shared<T> StoredOr(std::shared_ptr<T> fresh) const {
    auto stored = std::dynamic_pointer_cast<T>(GetMiscData());
    return stored ? stored : fresh;
  }
  Shared<IActivityMiscData> CreateActivityMiscData() const;
  ForceLocalActData& GetForceLocalData();

 protected:
  /// The clock says that the run is over. It can be wrong, and the run goes on some day.
  virtual void LeaveRun() {}
  /// What is known of a run takes the place of what was known of another.
  virtual void SetRun(const Protocol::ActivityData& run);

 private:
  void Load(const Protocol::ActivityData* data);
  void ReadRun(const Protocol::ActivityData& data);
  bool KeepEndedRun();
  bool IsBehindDeviceRun() const;
  void SetFailConfig();
  void GetActivityType();
  Shared<GameActivity::IActivityType> NextAvailableType();
  Shared<GameActivity::IActivityType> SavedType(int flag);
  void SetEnable();
  bool InDelayPeriod(EActivityState previous);
  void InitStageList(Link<const Protocol::ActivityData> data);
  void DestroyStageList();
  bool UpdateStageList();
  void OnStageChanged(ActivityStageBase& stage);

  EActivityState _actState = EActivityState::Closed;
  bool _enabled = true;
  bool _stageEnabled = true;
  std::vector<std::unique_ptr<ActivityStageBase>> _stageList;
  int _lastUpdateTime = 0;
  int _lastJoinTime = 0;
  uint32_t _activitySn = 0;
  int _lastVaildPeriodUpdateTime = 0;  // the last tick at which it was open and the prerequisite held
  int _delayCloseTime = 0;
  std::string _parentActivity;
  ForceLocalActData _forceLocalActData;
  std::vector<Shared<Protocol::ActivityData>> _endedRuns;  // the kept ones, the newest first
};
