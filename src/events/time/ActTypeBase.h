#pragma once
#include "engine/core/Owned.h"
#include "events/goals/ActivityGoalBase.h"
#include "events/time/IActivityType.h"

namespace GameActivity {

/// Base class of all schedules by which an event can open. Subclasses implement PhaseAt(), which returns the phase of
/// the run at a given time.
class ActTypeBase : public IActivityType {
 public:
  const std::string& GetActivityId() const override;
  void Reset(EActivityState& actState) const override;
  void CheckActivityTime(int timeNow, EActivityState& actState) const override;
  bool IsInOpenPeriod() const override;
  bool IsInRewardPeriod() const override;
  bool IsNotInClosePeriod() const override;
  bool IsAfterRewardPoint() const override;
  void JoinActivity(uint32_t& activitySn) override;
  bool IsInCurrentSn(uint32_t activitySn) const override;
  void Destroy() override;
  bool IsPrerequisiteComplete() const override;
  void InitWithAudio() override;
  void OnNetActState(uint32_t& activitySn) override;
  void DestroyPrerequisite() { _prerequisite = nullptr; }

 protected:
  enum class Phase { Unknown, Before, Notice, Open, Reward, Over };
  explicit ActTypeBase(std::string activityId) : _activityId(std::move(activityId)) {}
  virtual Phase PhaseAt(int time) const = 0;

  const std::string _activityId;
  Owned<ActivityGoalBase> _prerequisite;

 private:
  Phase CurrentPhase() const;
};

}  // namespace GameActivity
