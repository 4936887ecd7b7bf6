#pragma once
#include "events/ActivityUtil.h"
#include "events/time/ActTypeBase.h"

namespace GameActivity {

/// The schedule from the event's row in ActivityBaseInfo, with fixed dates or a repeating cycle. The times are those of
/// the cycle that was current at the last SetBaseConfig().
class ActTypeNormalLocal : public ActTypeBase {
 public:
  explicit ActTypeNormalLocal(std::string activityId);
  /// Creates the schedule in `actType`. Returns true if the player can join the run of the current cycle now.
  static bool TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType);
  /// Creates the schedule in `actType`. Returns true if the prerequisite is met and the run of the current cycle isn't
  /// over, including its notice and reward periods.
  static bool TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType);
  /// Returns null if the player hasn't joined the run of the current cycle, or if that run is over.
  static Shared<IActivityType> TryResumeRun(ActivityBase& activity, int lastJoinTime);

  /// Reads the times of the current cycle from the config sheet. Returns the event's row, or null if there is none.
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
  Phase PhaseAt(int time) const override;

 private:
  bool HasJoinedThisCycle(int lastJoinTime) const { return _openTime <= lastJoinTime && lastJoinTime < _closeTime; }
  bool IsAlwaysOpen() const { return _cycleType == TimeCycleType::SelfRefresh; }

  int _noticeTime = 0;
  int _openTime = 0;
  int _closeTime = 0;
  int _rewardTime = 0;  // the end of the reward period
  TimeCycleType _cycleType = TimeCycleType::OneTime;
};

}  // namespace GameActivity
