#include "events/stages/ActivityStage.h"

#include "Activity.pb.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "events/goals/ActivityGoalFactory.h"

void ActivityStage::Init(bool activityEnabled, Link<const Protocol::ActivityStageData> data,
                         const ActivityStageInfoData& row, ActivityStageCallback callback) {
  Callback = std::move(callback);
  ActivityId = row.ActivityId;
  StageId = row.StageId;
  _isCompleted = data && data->iscompleted();
  _isRewarded = data && data->isrewarded();
  _enabled = activityEnabled;
  std::vector<Protocol::ActivityGoalData> goalData;
  if (data) goalData.assign(data->goallist().begin(), data->goallist().end());
  InitActivityGoal(activityEnabled, goalData, row.GoalList);
  if (IsCompleted() || IsRewarded()) SetEnabled(false);
}

void ActivityStage::InitActivityGoal(bool activityEnabled, const std::vector<Protocol::ActivityGoalData>& goalData,
                                     const std::string& config) {
  DestroyGoal();
  _goal = ActivityGoalFactory::CreateGoal(goalData, config, {ActivityId, StageId},
                                          {this, &ActivityStage::OnGoalChanged}, activityEnabled, false);
  if (_isCompleted || _isRewarded) _goal->SetEnabled(false);
}

void ActivityStage::Destroy() {
  Reset();
  DestroyGoal();
}

void ActivityStage::DestroyGoal() {
  if (_goal) _goal->Destroy();
  _goal = nullptr;
}

void ActivityStage::Reset() {
  if (_goal) _goal->Reset();
  _isCompleted = _isRewarded = false;
}

Protocol::ActivityStageData ActivityStage::GetData() const {
  Protocol::ActivityStageData data;
  data.set_activityid(ActivityId);
  data.set_stageid(StageId);
  data.set_iscompleted(IsCompleted());
  data.set_isrewarded(IsRewarded());
  if (_goal)
    for (Protocol::ActivityGoalData& goal : _goal->GetDataList()) *data.add_goallist() = std::move(goal);
  return data;
}

void ActivityStage::OnGoalChanged(ActivityGoalBase&) {
  if (IsCompleted() || IsRewarded()) SetEnabled(false);
  Callback(*this);
}
