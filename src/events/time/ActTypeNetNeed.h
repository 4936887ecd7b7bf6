#pragma once
#include "events/time/ActTypeBase.h"

namespace Protocol {
class ActivityBaseInfo;
}

namespace GameActivity {

/// The schedule that the server sends. Each run has a number (ActivitySN), and can be joined once.
class ActTypeNetNeed : public ActTypeBase {
 public:
  explicit ActTypeNetNeed(std::string activityId);
  void InitPrerequisite();
  /// Creates the schedule in `actType`. Returns true if the player can join a run from the server now.
  static bool TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType);
  /// Creates the schedule in `actType`. Returns true if the saved run is still the server's current one.
  static bool TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType);

  bool SetConfig(std::string& parentActivity, int& delayCloseTime) override;
  bool SetEnable() const override;
  bool UpdateActivity(int lastUpdateTime) override;
  bool CanJoinActivity(int lastJoinTime) const override;
  void JoinActivity(uint32_t& activitySn) override;
  int GetSecondsToOpen() const override;
  int GetSecondsToClose() const override;
  bool IsInCurrentSn(uint32_t activitySn) const override;
  bool CheckTypeAlive(ActivityBase& activityBase) override;

 protected:
  /// Returns the phase that the server has sent last, whatever the time is.
  Phase PhaseAt(int time) const override;

 private:
  /// Returns the state that the server has sent for this event, or null.
  const Protocol::ActivityBaseInfo* NetActivityState() const;
};

}  // namespace GameActivity
