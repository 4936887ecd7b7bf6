#pragma once
#include "events/goals/ActivityGoalBase.h"

/// Compares one attribute of the player with a number. With the operator Acc, it adds up the changes of the attribute
/// while the goal is enabled. With any other operator, it reads the attribute's current value.
class SimpleActivityGoal : public ActivityGoalBase {
 public:
  ~SimpleActivityGoal() override;
  void Init(const std::vector<Protocol::ActivityGoalData>& dataList, const std::string& config,
            const GoalInfo& goalConf, ActivityGoalCallback callback, bool enabled, bool passive) override;
  void Destroy() override;
  std::vector<Protocol::ActivityGoalData> GetDataList() const override;

  bool Enabled() const override;
  void SetEnabled(bool value) override;
  bool IsCompleted() const override;
  int64_t Progress() const override;
  int64_t RawProgress() const override;
  int64_t GoalQuantity() const override;
  void OnAttribEvent(const AttribEvent& e) override;

  bool Passive = false;

 private:
  int64_t GetAttribTargetValue(const std::string& param) const;

  std::vector<std::string> _paramList;
};
