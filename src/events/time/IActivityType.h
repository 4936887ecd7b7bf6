#pragma once

class ActivityBase;

/// State of a live event's current run. States are compared with < and >, so their order matters.
enum class EActivityState { Closed, Notice, Open, Summary, Rewarded };

namespace GameActivity {

/// The schedule of a live event: decides when the event is open. There are four kinds: by the config sheet, by the
/// server, by local runs, and never open.
class IActivityType {
 public:
  virtual ~IActivityType() = default;
  virtual const std::string& GetActivityId() const = 0;
  /// Reads the configuration. Returns false if there is none.
  virtual bool SetConfig(std::string& parentActivity, int& delayCloseTime) = 0;
  /// Sets nothing. Returns true if the event may be enabled.
  virtual bool SetEnable() const = 0;
  /// Sets `actState` to the state in which a new run starts.
  virtual void Reset(EActivityState& actState) const = 0;
  /// Called first when the event is updated. If it returns true, the rest of the update is skipped.
  virtual bool UpdateActivity(int lastUpdateTime) = 0;
  /// Sets `actState` to the state that the event must have at this time.
  virtual void CheckActivityTime(int timeNow, EActivityState& actState) const = 0;
  virtual bool IsInOpenPeriod() const = 0;
  virtual bool IsInRewardPeriod() const = 0;
  virtual bool IsNotInClosePeriod() const = 0;
  virtual bool IsAfterRewardPoint() const = 0;
  virtual bool CanJoinActivity(int lastJoinTime) const = 0;
  /// True if the player has joined the current run. An event that is always open can be joined again at any time, so
  /// this isn't always the opposite of CanJoinActivity().
  virtual bool HasJoined(int lastJoinTime) const { return !CanJoinActivity(lastJoinTime); }
  /// Starts the run that the player joins. If the server has announced the run, sets `activitySn` to its number.
  virtual void JoinActivity(uint32_t& activitySn) = 0;
  virtual int GetSecondsToOpen() const = 0;
  virtual int GetSecondsToClose() const = 0;
  virtual bool IsInCurrentSn(uint32_t activitySn) const = 0;
  /// True if the event can keep this schedule. Otherwise it needs another one.
  virtual bool CheckTypeAlive(ActivityBase& activityBase) = 0;
  virtual void Destroy() = 0;
  virtual bool IsPrerequisiteComplete() const = 0;
  /// Loads the event's sound bank.
  virtual void InitWithAudio() = 0;
  /// Called after the server's state of the event was updated. `activitySn`: number of the joined run. This function
  /// can change the number.
  virtual void OnNetActState(uint32_t& activitySn) = 0;
};

}  // namespace GameActivity
