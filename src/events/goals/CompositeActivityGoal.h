#pragma once
#include "engine/core/Owned.h"
#include "events/goals/ActivityGoalBase.h"

/// Several goals, all of which must be reached.
class CompositeActivityGoal : public ActivityGoalBase {
 public:
  void Init(const std::vector<Protocol::ActivityGoalData>& dataList, const std::string& config,
            const GoalInfo& goalConf, ActivityGoalCallback callback, bool enabled, bool passive) override;
  void Destroy() override;
  void Reset() override;
  std::vector<Protocol::ActivityGoalData> GetDataList() const override;

  void SetEnabled(bool value) override;
  bool IsCompleted() const override;
  int64_t Progress() const override;
  int64_t GoalQuantity() const override;
  void OnAttribEvent(const AttribEvent& e) override;
  PROPERTY std::vector<Ref<ActivityGoalBase>> GoalList() const;

 private:
  void OnGoalChanged(ActivityGoalBase& child);

  std::vector<Owned<ActivityGoalBase>> _goalList;
};
