#pragma once
#include "events/time/ActTypeBase.h"

class ActivityForceLocalInfoData;

namespace GameActivity {

/// A run of this device's own: it lasts so long from the moment of joining, and each of its rows is played once.
class ActTypeForceLocal : public ActTypeBase {
 public:
  explicit ActTypeForceLocal(std::string activityId);
  /// Whether the event has a further run now.
  static bool TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType);
  /// Whether a saved run can go on.
  static bool TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType);
  /// None unless the clock has gone back into a run that it had ended.
  static Shared<IActivityType> TryResumeType(ActivityBase& activity);
  /// The first run behind savedSn whose condition holds, or none.
  static Shared<const ActivityForceLocalInfoData> GetNextFitForceLocalConf(const std::string& activityId, int savedSn);

  bool SetConfig(std::string& parentActivity, int& delayCloseTime) override;
  bool SetEnable() const override;
  bool UpdateActivity(int lastUpdateTime) override;
  void CheckActivityTime(int timeNow, EActivityState& actState) const override;
  bool CanJoinActivity(int lastJoinTime) const override;
  void JoinActivity(uint32_t& activitySn) override;
  int GetSecondsToOpen() const override;
  int GetSecondsToClose() const override;
  bool CheckTypeAlive(ActivityBase& activityBase) override;
  void OnNetActState(uint32_t& activitySn) override;

 protected:
  Window WindowAt(int time) const override;

 private:
  void EndInTime();

  bool _canJoinFlag = false;  // chosen because a run waits to be joined
};

}  // namespace GameActivity
