#include "events/goals/ActivityGoalFactory.h"

#include "Activity.pb.h"
#include "events/goals/CompositeActivityGoal.h"

std::unique_ptr<ActivityGoalBase> ActivityGoalFactory::CreateGoal(
    const std::vector<Protocol::ActivityGoalData>& dataList, const std::string& config, const GoalInfo& goalConf,
    ActivityGoalCallback callback, bool enabled, bool passive) {
  auto goal = std::make_unique<CompositeActivityGoal>();
  goal->Init(dataList, config, goalConf, std::move(callback), enabled, passive);
  return goal;
}

std::unique_ptr<ActivityGoalBase> ActivityGoalFactory::CreateTest(const std::string& config, const GoalInfo& goalConf) {
  return CreateGoal({}, config, goalConf, {}, false, true);
}
