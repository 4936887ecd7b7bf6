#pragma once
#include "events/time/ActTypeBase.h"

namespace Protocol {
class ActivityBaseInfo;
}

namespace GameActivity {

/// By what the server says. Each of its runs has a number, and can be joined once.
class ActTypeNetNeed : public ActTypeBase {
 public:
  explicit ActTypeNetNeed(std::string activityId);
  void InitPrerequisite();
  /// Whether the event can begin by the server now.
  static bool TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType);
  /// Whether a saved run can go on.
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
  Window WindowAt(int time) const override;

 private:
  /// None while the server has not told of the event.
  const Protocol::ActivityBaseInfo* NetActivityState() const;
};

}  // namespace GameActivity
