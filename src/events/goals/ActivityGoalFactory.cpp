#include "events/goals/ActivityGoalFactory.h"

#include "Activity.pb.h"
#include "events/goals/CompositeActivityGoal.h"
#include "events/goals/SimpleActivityGoal.h"

Owned<ActivityGoalBase> ActivityGoalFactory::CreateGoal(const std::vector<Protocol::ActivityGoalData>& dataList,
                                                        const std::string& config, const GoalInfo& goalConf,
                                                        ActivityGoalCallback callback, bool enabled, bool passive) {
  auto goal = std::make_unique<CompositeActivityGoal>();
  goal->Init(dataList, config, goalConf, std::move(callback), enabled, passive);
  return goal;
}

Owned<ActivityGoalBase> ActivityGoalFactory::CreateSingleGoal(Shared<const Protocol::ActivityGoalData> data,
                                                              const std::string& config, const GoalInfo& goalConf,
                                                              ActivityGoalCallback callback, bool enabled,
                                                              bool passive) {
  std::vector<Protocol::ActivityGoalData> saved;
  if (data) saved.push_back(*data);
  auto goal = std::make_unique<SimpleActivityGoal>();
  goal->Init(saved, config, goalConf, std::move(callback), enabled, passive);
  return goal;
}

Owned<ActivityGoalBase> ActivityGoalFactory::CreateConditionCheck(const std::string& config, const GoalInfo& goalConf) {
  return CreateGoal({}, config, goalConf, {}, false, true);
}
