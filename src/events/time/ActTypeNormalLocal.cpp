#include "events/time/ActTypeNormalLocal.h"

#include "clock/TimeUtility.h"
#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "events/ActivityBase.h"
#include "events/time/ActivityTypeEx.h"

namespace GameActivity {

ActTypeNormalLocal::ActTypeNormalLocal(std::string activityId) : ActTypeBase(std::move(activityId)) { SetBaseConfig(); }

Shared<const ActivityBaseInfoData> ActTypeNormalLocal::SetBaseConfig() {
  auto row = ActivityUtil::GetActBaseConfig(_activityId);
  if (!row) return nullptr;
  _cycleType = static_cast<TimeCycleType>(row->CycleType);
  const Date base = TimeUtility::SafeParseDateTime(row->BaseDateTime, TimeUtility::GetDateTimeNow());
  auto point = [&](const std::string& time) {
    return ActivityUtil::GetTimestampOfCycleType(_cycleType, time, row->Period, base);
  };
  _noticeTime = point(row->NoticeTime);
  _openTime = point(row->OpenTime);
  _closeTime = point(row->CloseTime);
  _rewardTime = point(row->RewardTime);
  InitPrerequisite();
  return row;
}

void ActTypeNormalLocal::InitPrerequisite() {
  const auto row = ActivityUtil::GetActBaseConfig(_activityId);
  _prerequisite = row ? ActivityUtil::GetPrerequisite(row->Prerequisite, _activityId) : nullptr;
}

bool ActTypeNormalLocal::TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType) {
  actType = std::make_shared<ActTypeNormalLocal>(activity.ActivityId);
  return actType->IsPrerequisiteComplete() && actType->CanJoinActivity(lastJoinTime);
}

bool ActTypeNormalLocal::TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType) {
  auto type = std::make_shared<ActTypeNormalLocal>(activity.ActivityId);
  actType = type;
  return type->IsPrerequisiteComplete() && type->IsInCurrentPeriod();
}

Shared<IActivityType> ActTypeNormalLocal::TryResumeRun(ActivityBase& activity, int lastJoinTime) {
  auto type = std::make_shared<ActTypeNormalLocal>(activity.ActivityId);
  if (!type->HasJoinedThisCycle(lastJoinTime) || !type->IsPrerequisiteComplete() || !type->IsNotInClosePeriod())
    return nullptr;
  return type;
}

bool ActTypeNormalLocal::SetConfig(std::string& parentActivity, int& delayCloseTime) {
  auto row = SetBaseConfig();
  parentActivity = row ? row->ParentActivityId : "";
  if (row) delayCloseTime = row->DelayCloseTime;
  return row != nullptr;
}

bool ActTypeNormalLocal::SetEnable() const {
  auto row = ActivityUtil::GetActBaseConfig(_activityId);
  return row && row->AllowOffline && row->IsActive;
}

void ActTypeNormalLocal::Reset(EActivityState& actState) const { actState = EActivityState::Closed; }

bool ActTypeNormalLocal::UpdateActivity(int lastUpdateTime) {
  // If the clock was set back, the stored state may belong to a later cycle. Then load or start the run of the current
  // cycle.
  const bool isOfLater = lastUpdateTime >= _rewardTime && ActivityTypeEx::GetTimeNow() < _rewardTime;
  if (IsAlwaysOpen() || (lastUpdateTime >= _noticeTime && !isOfLater)) return false;
  if (auto activity = ActivityTypeEx::GetActivity(*this); activity && !activity->ResumeRun(_openTime, _closeTime))
    activity->EndRun();
  return false;
}

ActTypeBase::Phase ActTypeNormalLocal::PhaseAt(int time) const {
  if (IsAlwaysOpen()) return Phase::Open;
  if (time < _noticeTime) return Phase::Before;
  if (time < _openTime) return Phase::Notice;
  if (time < _closeTime) return Phase::Open;
  return time < _rewardTime ? Phase::Reward : Phase::Over;
}

bool ActTypeNormalLocal::CanJoinActivity(int lastJoinTime) const {
  return IsAlwaysOpen() || (!HasJoinedThisCycle(lastJoinTime) && IsInOpenPeriod());
}

bool ActTypeNormalLocal::HasJoined(int lastJoinTime) const {
  return IsAlwaysOpen() ? lastJoinTime > 0 : !CanJoinActivity(lastJoinTime);
}

int ActTypeNormalLocal::GetSecondsToOpen() const { return _openTime - ActivityTypeEx::GetTimeNow(); }
int ActTypeNormalLocal::GetSecondsToClose() const { return _closeTime - ActivityTypeEx::GetTimeNow(); }

bool ActTypeNormalLocal::CheckTypeAlive(ActivityBase& activityBase) {
  return activityBase.Enabled() && IsNotInClosePeriod();
}

}  // namespace GameActivity
