#pragma once

class ActivityBase;

/// How far the current run of a live event has come. The order counts.
enum class EActivityState { Closed, Notice, Open, Summary, Rewarded };

namespace GameActivity {

/// Tells a live event when it is open: by the sheet, by the server, by a run of this device's own, or never.
class IActivityType {
 public:
  virtual ~IActivityType() = default;
  virtual const std::string& GetActivityId() const = 0;
  /// False when it has no configuration.
  virtual bool SetConfig(std::string& parentActivity, int& delayCloseTime) = 0;
  virtual bool SetEnable() const = 0;
  /// The state that a new run begins with.
  virtual void Reset(EActivityState& actState) const = 0;
  /// True ends the event's tick here.
  virtual bool UpdateActivity(int lastUpdateTime) = 0;
  virtual void CheckActivityTime(int timeNow, EActivityState& actState) const = 0;
  virtual bool IsInOpenPeriod() const = 0;
  virtual bool IsInRewardPeriod() const = 0;
  virtual bool IsNotInClosePeriod() const = 0;
  virtual bool IsAfterRewardPoint() const = 0;
  virtual bool CanJoinActivity(int lastJoinTime) const = 0;
  /// Unlike the above, it does not offer one that is always open again and again.
  virtual bool HasJoined(int lastJoinTime) const { return !CanJoinActivity(lastJoinTime); }
  virtual void JoinActivity(uint32_t& activitySn) = 0;
  virtual int GetSecondsToOpen() const = 0;
  virtual int GetSecondsToClose() const = 0;
  virtual bool IsInCurrentSn(uint32_t activitySn) const = 0;
  /// It is still the right one for its event.
  virtual bool CheckTypeAlive(ActivityBase& activityBase) = 0;
  virtual void Destroy() = 0;
  virtual bool IsPrerequisiteComplete() const = 0;
  virtual void InitWithAudio() = 0;
  /// The server's state of the event was brought up to date.
  virtual void OnNetActState(uint32_t& activitySn) = 0;
};

}  // namespace GameActivity
