#pragma once
#include "events/time/ActTypeBase.h"

class ActivityForceLocalInfoData;

namespace GameActivity {

/// The schedule of local runs. A local run has no dates: it starts when the player joins, and has a fixed length. Each
/// row of ActivityForceLocalInfo is one run, which can be played once.
class ActTypeForceLocal : public ActTypeBase {
 public:
  explicit ActTypeForceLocal(std::string activityId);
  /// Creates the schedule in `actType`. Returns true if the player can join a local run now.
  static bool TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType);
  /// Creates the schedule in `actType` and returns true if the event was saved during a local run.
  static bool TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType);
  /// If the clock was set back to a time before the end of the last local run, continues that run. Otherwise returns
  /// null.
  static Shared<IActivityType> TryResumeRun(ActivityBase& activity);
  /// Returns the first run with a number above `savedSn` whose condition is met, or null.
  static Shared<const ActivityForceLocalInfoData> GetNextFitForceLocalConf(const std::string& activityId, int savedSn);

  bool SetConfig(std::string& parentActivity, int& delayCloseTime) override;
  bool SetEnable() const override;
  bool UpdateActivity(int lastUpdateTime) override;
  void CheckActivityTime(int timeNow, EActivityState& actState) const override;
  bool CanJoinActivity(int lastJoinTime) const override;
  /// Starts the next local run, and resets the event. Doesn't change `activitySn`.
  void JoinActivity(uint32_t& activitySn) override;
  int GetSecondsToOpen() const override;
  int GetSecondsToClose() const override;
  bool CheckTypeAlive(ActivityBase& activityBase) override;
  void OnNetActState(uint32_t& activitySn) override;

 protected:
  Phase PhaseAt(int time) const override;

 private:
  void ShortenOverlongRun();

  bool _canJoinFlag = false;  // a local run is waiting to be joined
};

}  // namespace GameActivity
