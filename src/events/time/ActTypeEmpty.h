#pragma once
#include "events/time/IActivityType.h"

namespace GameActivity {

/// The schedule of an event that isn't active: it is never open.
class ActTypeEmpty : public IActivityType {
 public:
  /// Returns the instance that all events share.
  PROPERTY static const Shared<IActivityType>& ShareOne();

  const std::string& GetActivityId() const override;
  bool SetConfig(std::string&, int&) override { return false; }
  bool SetEnable() const override { return false; }
  void Reset(EActivityState&) const override {}
  bool UpdateActivity(int) override { return true; }
  void CheckActivityTime(int, EActivityState&) const override {}
  bool IsInOpenPeriod() const override { return false; }
  bool IsInRewardPeriod() const override { return false; }
  bool IsNotInClosePeriod() const override { return false; }
  bool IsAfterRewardPoint() const override { return false; }
  bool CanJoinActivity(int) const override { return false; }
  void JoinActivity(uint32_t&) override {}
  int GetSecondsToOpen() const override { return 0; }
  int GetSecondsToClose() const override { return 0; }
  bool IsInCurrentSn(uint32_t) const override { return false; }
  bool CheckTypeAlive(ActivityBase&) override { return false; }
  void Destroy() override {}
  bool IsPrerequisiteComplete() const override { return false; }
  void InitWithAudio() override {}
  void OnNetActState(uint32_t&) override {}
};

}  // namespace GameActivity
