#include "events/time/ActTypeForceLocal.h"

#include "Activity.pb.h"
#include "config/ConfManager.h"
#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "config/sheets/events/ActivityForceLocalInfoSheet.h"
#include "events/ActivityBase.h"
#include "events/ActivityNetStateComponent.h"
#include "events/ActivityUtil.h"
#include "events/goals/ActivityGoalFactory.h"
#include "events/time/ActivityTypeEx.h"

namespace GameActivity {

namespace {

Shared<const ActivityForceLocalInfoData> RowOf(const std::string& activityId, int sn) {
  return ConfManager::Instance()->LoadCSVSheet<ActivityForceLocalInfoSheet>()->First(
      [&](const ActivityForceLocalInfoData& row) { return row.ActivityId == activityId && row.Sn == sn; });
}

}  // namespace

ActTypeForceLocal::ActTypeForceLocal(std::string activityId) : ActTypeBase(std::move(activityId)) {}

bool ActTypeForceLocal::TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType) {
  auto type = std::make_shared<ActTypeForceLocal>(activity.ActivityId);
  actType = type;
  return type->_canJoinFlag = type->CanJoinActivity(lastJoinTime);
}

bool ActTypeForceLocal::TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType) {
  const bool isRunning = activity.GetForceLocalData().IsInLocalAct;
  actType = isRunning ? std::make_shared<ActTypeForceLocal>(activity.ActivityId) : nullptr;
  return isRunning;
}

Shared<IActivityType> ActTypeForceLocal::TryResumeRun(ActivityBase& activity) {
  ForceLocalActData& run = activity.GetForceLocalData();
  if (run.IsInLocalAct || ActivityTypeEx::GetTimeNow() >= run.EndTimeStamp) return nullptr;
  run.IsInLocalAct = true;
  // Restore the local run. A run with dates from the config sheet may have replaced it in the meantime.
  if (const auto row = RowOf(activity.ActivityId, run.Sn))
    activity.ResumeRun(run.EndTimeStamp - row->DurationSeconds, run.EndTimeStamp);
  return std::make_shared<ActTypeForceLocal>(activity.ActivityId);
}

Shared<const ActivityForceLocalInfoData> ActTypeForceLocal::GetNextFitForceLocalConf(const std::string& activityId,
                                                                                     int savedSn) {
  auto sheet = ConfManager::Instance()->LoadCSVSheet<ActivityForceLocalInfoSheet>();
  auto runs = sheet->GetSortedActivityForceLocalInfoDataList(activityId);
  if (!runs) return nullptr;
  for (const auto& run : *runs)
    if (run->Sn > savedSn && ActivityGoalFactory::CreateConditionCheck(run->Condition)->IsCompleted()) return run;
  return nullptr;
}

bool ActTypeForceLocal::SetConfig(std::string& parentActivity, int& delayCloseTime) {
  auto row = ActivityUtil::GetActBaseConfig(_activityId);
  if (!row) return false;
  parentActivity = row->ParentActivityId;
  delayCloseTime = row->DelayCloseTime;
  ShortenOverlongRun();
  return true;
}

/// Corrects the end of a run that the player joined while the clock was far ahead. If the end is more than two run
/// lengths away, it is changed to one run length from now. Smaller differences are ignored, because the clock may soon
/// be right again.
void ActTypeForceLocal::ShortenOverlongRun() {
  auto activity = ActivityTypeEx::GetActivity(*this);
  if (!activity) return;
  ForceLocalActData& run = activity->GetForceLocalData();
  const auto row = RowOf(_activityId, run.Sn);
  const int64_t now = ActivityTypeEx::GetTimeNow();
  if (row && run.EndTimeStamp - now > 2 * int64_t{row->DurationSeconds})
    run.EndTimeStamp = static_cast<int>(now) + row->DurationSeconds;
}

bool ActTypeForceLocal::SetEnable() const {
  auto row = ActivityUtil::GetActBaseConfig(_activityId);
  return row && row->IsActive;
}

bool ActTypeForceLocal::UpdateActivity(int) {
  auto activity = ActivityTypeEx::GetActivity(*this);
  if (!activity) return true;
  ForceLocalActData& run = activity->GetForceLocalData();
  if (run.IsInLocalAct) {
    if (ActivityTypeEx::GetTimeNow() < run.EndTimeStamp) return false;
    run.IsInLocalAct = false;
    activity->SetActState(EActivityState::Closed);
    activity->SaveActivityData();
  } else if (_canJoinFlag) {
    return false;
  }
  activity->SetEnabled(false);
  return true;
}

ActTypeBase::Phase ActTypeForceLocal::PhaseAt(int time) const {
  auto activity = ActivityTypeEx::GetActivity(*this);
  if (!activity) return Phase::Unknown;
  const ForceLocalActData& run = activity->GetForceLocalData();
  const bool isOpen = run.IsInLocalAct ? time < run.EndTimeStamp : _canJoinFlag;
  return isOpen ? Phase::Open : Phase::Before;
}

/// Doesn't use PhaseAt(), which is already Open while the run is waiting to be joined. The event only opens when the
/// player joins.
void ActTypeForceLocal::CheckActivityTime(int timeNow, EActivityState& actState) const {
  auto activity = ActivityTypeEx::GetActivity(*this);
  if (!activity) return;
  if (timeNow >= activity->GetForceLocalData().EndTimeStamp)
    actState = EActivityState::Closed;
  else
    actState = std::max(actState, EActivityState::Open);
}

bool ActTypeForceLocal::CanJoinActivity(int) const {
  auto activity = ActivityTypeEx::GetActivity(*this);
  if (!activity) return false;
  const ForceLocalActData& run = activity->GetForceLocalData();
  return !run.IsInLocalAct && GetNextFitForceLocalConf(_activityId, run.Sn);
}

void ActTypeForceLocal::JoinActivity(uint32_t&) {
  auto activity = ActivityTypeEx::GetActivity(*this);
  if (!activity) return;
  ForceLocalActData& run = activity->GetForceLocalData();
  auto row = GetNextFitForceLocalConf(_activityId, run.Sn);
  if (!row) return;
  run = {true, row->Sn, ActivityTypeEx::GetTimeNow() + row->DurationSeconds};
  _canJoinFlag = false;
  activity->Reset();
  activity->SaveActivityData();
}

int ActTypeForceLocal::GetSecondsToOpen() const { return 0; }

int ActTypeForceLocal::GetSecondsToClose() const {
  auto activity = ActivityTypeEx::GetActivity(*this);
  return activity ? activity->GetForceLocalData().EndTimeStamp - ActivityTypeEx::GetTimeNow() : 0;
}

bool ActTypeForceLocal::CheckTypeAlive(ActivityBase& activityBase) {
  return activityBase.GetForceLocalData().IsInLocalAct;
}

void ActTypeForceLocal::OnNetActState(uint32_t& activitySn) {
  auto activity = ActivityTypeEx::GetActivity(*this);
  if (!activity || !activity->IsOpened()) return;
  auto state = activity->NetActivityState();
  if (!state || state->Data->activitysn() == activitySn) return;
  // Marks the server's run as joined. Otherwise the server's run would start when the local run ends.
  activitySn = state->Data->activitysn();
  activity->SaveActivityData();
}

}  // namespace GameActivity
