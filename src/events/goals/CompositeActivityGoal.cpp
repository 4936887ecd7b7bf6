#include "events/goals/CompositeActivityGoal.h"

#include "Activity.pb.h"
#include "engine/files/text/Text.h"
#include "events/goals/ActivityGoalFactory.h"

void CompositeActivityGoal::Init(const std::vector<Protocol::ActivityGoalData>& dataList, const std::string& config,
                                 const GoalInfo& goalConf, ActivityGoalCallback callback, bool enabled, bool passive) {
  Destroy();
  Callback = std::move(callback);
  GoalConf = goalConf;
  _enabled = enabled;
  if (config.empty()) return;
  const std::vector<std::string> parts = Split(config, '|');
  for (size_t at = 0; at < parts.size(); ++at) {
    Shared<const Protocol::ActivityGoalData> saved;
    if (at < dataList.size()) saved = std::make_shared<const Protocol::ActivityGoalData>(dataList[at]);
    GoalInfo childConf = goalConf;
    childConf.GoalIndex = static_cast<int>(at);
    _goalList.push_back(ActivityGoalFactory::CreateSingleGoal(
        saved, parts[at], childConf, {this, &CompositeActivityGoal::OnGoalChanged}, enabled, passive));
  }
}

void CompositeActivityGoal::Destroy() {
  for (const auto& goal : _goalList) goal->Destroy();
  _goalList.clear();
  Callback = nullptr;
}

void CompositeActivityGoal::Reset() {
  for (const auto& goal : _goalList) goal->Reset();
  ActivityGoalBase::Reset();
}

std::vector<Protocol::ActivityGoalData> CompositeActivityGoal::GetDataList() const {
  std::vector<Protocol::ActivityGoalData> all;
  for (const auto& goal : _goalList) std::ranges::move(goal->GetDataList(), std::back_inserter(all));
  return all;
}

void CompositeActivityGoal::SetEnabled(bool value) {
  _enabled = value;
  for (const auto& goal : _goalList) goal->SetEnabled(value);
}

bool CompositeActivityGoal::IsCompleted() const {
  return std::ranges::all_of(_goalList, [](const auto& goal) { return goal->IsCompleted(); });
}

int64_t CompositeActivityGoal::Progress() const {
  int64_t sum = 0;
  for (const auto& goal : _goalList) sum += goal->Progress();
  return sum;
}

int64_t CompositeActivityGoal::GoalQuantity() const {
  int64_t sum = 0;
  for (const auto& goal : _goalList) sum += goal->GoalQuantity();
  return sum;
}

void CompositeActivityGoal::OnAttribEvent(const AttribEvent& e) {
  // This goal may be destroyed in the loop; `self` is null then. That happens if the clock was set back: a changed goal
  // updates its event, and the event then loads another run with new goals.
  const Ref self(this);
  for (size_t at = 0; self && at < _goalList.size(); ++at)
    if (_goalList[at]->Enabled()) _goalList[at]->OnAttribEvent(e);
}

std::vector<Ref<ActivityGoalBase>> CompositeActivityGoal::GoalList() const {
  std::vector<Ref<ActivityGoalBase>> goals;
  for (const auto& goal : _goalList) goals.emplace_back(goal.get());
  return goals;
}

void CompositeActivityGoal::OnGoalChanged(ActivityGoalBase&) { Callback(*this); }
