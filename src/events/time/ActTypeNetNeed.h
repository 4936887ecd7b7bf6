#pragma once
#include "events/goals/ActivityGoalBase.h"
#include "events/time/IActivityType.h"

namespace Protocol {
class ActivityBaseInfo;
}

namespace GameActivity {

/// By what the server says. Each of its runs has a number, and can be joined once.
class ActTypeNetNeed : public IActivityType {
 public:
  explicit ActTypeNetNeed(std::string activityId);
  /// None when the event cannot begin by the server now.
  static Shared<IActivityType> TryJoinType(ActivityBase& activity, int lastJoinTime);
  /// None when no saved run can go on.
  static Shared<IActivityType> TryRebuildType(ActivityBase& activity);

  const std::string& GetActivityId() const override;
  bool SetConfig(std::string& parentActivity, int& delayCloseTime) override;
  bool SetEnable() const override;
  void Reset(EActivityState& actState) const override;
  bool UpdateActivity(int lastUpdateTime) override;
  void CheckActivityTime(int timeNow, EActivityState& actState) const override;
  bool IsInOpenPeriod() const override;
  bool IsInRewardPeriod() const override;
  bool IsNotInClosePeriod() const override;
  bool IsAfterRewardPoint() const override;
  bool CanJoinActivity(int lastJoinTime) const override;
  void JoinActivity(uint32_t& activitySn) override;
  int GetSecondsToOpen() const override;
  int GetSecondsToClose() const override;
  bool IsInCurrentSn(uint32_t activitySn) const override;
  bool CheckTypeAlive(ActivityBase& activityBase) override;
  void Destroy() override;
  bool IsPrerequisiteComplete() const override;
  void InitWithAudio() override;
  void OnNetActState(uint32_t& activitySn) override;

 private:
  /// None while the server has not told of the event.
  const Protocol::ActivityBaseInfo* NetActivityState() const;

  std::string _activityId;
  std::unique_ptr<ActivityGoalBase> _prerequisite;
};

}  // namespace GameActivity
