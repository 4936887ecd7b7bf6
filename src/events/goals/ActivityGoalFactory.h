#pragma once
#include "engine/core/Owned.h"
#include "events/goals/ActivityGoalBase.h"

class ActivityGoalFactory {
 public:
  /// If `config` is empty, the goal is always completed. If its type, operator or number is missing, it is never
  /// completed.
  static Owned<ActivityGoalBase> CreateGoal(const std::vector<Protocol::ActivityGoalData>& dataList,
                                            const std::string& config, const GoalInfo& goalConf,
                                            ActivityGoalCallback callback, bool enabled, bool passive);
  /// Creates a single goal. `config`: one goal without "|". `data`: its saved data, or null.
  static Owned<ActivityGoalBase> CreateSingleGoal(Shared<const Protocol::ActivityGoalData> data,
                                                  const std::string& config, const GoalInfo& goalConf,
                                                  ActivityGoalCallback callback, bool enabled, bool passive);
  /// Creates a passive goal, to check whether `config` is fulfilled at this moment.
  static Owned<ActivityGoalBase> CreateConditionCheck(const std::string& config, const GoalInfo& goalConf = {});
};
