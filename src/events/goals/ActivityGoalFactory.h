#pragma once
#include "engine/core/Owned.h"
#include "events/goals/ActivityGoalBase.h"

class ActivityGoalFactory {
 public:
  /// An empty config gives a goal that is complete; a malformed one never is.
  static Owned<ActivityGoalBase> CreateGoal(const std::vector<Protocol::ActivityGoalData>& dataList,
                                            const std::string& config, const GoalInfo& goalConf,
                                            ActivityGoalCallback callback, bool enabled, bool passive);
  /// One part of such a config, with its own saved data or none.
  static Owned<ActivityGoalBase> CreateSingleGoal(Shared<const Protocol::ActivityGoalData> data,
                                                  const std::string& config, const GoalInfo& goalConf,
                                                  ActivityGoalCallback callback, bool enabled, bool passive);
  /// One that only reads whether the config holds now.
  static Owned<ActivityGoalBase> CreateTest(const std::string& config, const GoalInfo& goalConf = {});
};
