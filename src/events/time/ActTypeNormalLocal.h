#pragma once
#include "events/ActivityUtil.h"
#include "events/time/ActTypeBase.h"

namespace GameActivity {

/// By the calendar of the event's row. Its points in time are those of the cycle in which it was last configured.
class ActTypeNormalLocal : public ActTypeBase {
 public:
  explicit ActTypeNormalLocal(std::string activityId);
  /// Whether the event can begin by the calendar now.
  static bool TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType);
  /// Whether a saved run can go on.
  static bool TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType);
  /// None when the player has not joined the run of this cycle, or it is over.
  static Shared<IActivityType> TryResumeType(ActivityBase& activity, int lastJoinTime);

  /// Reads the row anew and gives it, or none.
  Shared<const ActivityBaseInfoData> SetBaseConfig();
  void InitPrerequisite();
  bool IsInCurrentPeriod() const { return IsNotInClosePeriod(); }
  bool SetConfig(std::string& parentActivity, int& delayCloseTime) override;
  bool SetEnable() const override;
  void Reset(EActivityState& actState) const override;
  bool UpdateActivity(int lastUpdateTime) override;
  bool CanJoinActivity(int lastJoinTime) const override;
  bool HasJoined(int lastJoinTime) const override;
  int GetSecondsToOpen() const override;
  int GetSecondsToClose() const override;
  bool CheckTypeAlive(ActivityBase& activityBase) override;

 protected:
  Window WindowAt(int time) const override;

 private:
  bool IsJoined(int lastJoinTime) const { return _openTime <= lastJoinTime && lastJoinTime < _closeTime; }
  bool IsAlwaysOpen() const { return _cycleType == TimeCycleType::SelfRefresh; }

  int _noticeTime = 0;
  int _openTime = 0;
  int _closeTime = 0;
  int _rewardTime = 0;  // the end of the reward period
  TimeCycleType _cycleType = TimeCycleType::OneTime;
};

}  // namespace GameActivity
