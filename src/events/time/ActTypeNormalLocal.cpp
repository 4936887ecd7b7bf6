#include "events/time/ActTypeNormalLocal.h"

#include "config/sheets/events/ActivityBaseInfoSheet.h"
#include "events/ActivityAudioMapper.h"
#include "events/ActivityBase.h"
#include "events/time/ActivityTypeEx.h"
#include "framework/clock/TimeUtility.h"

namespace GameActivity {

ActTypeNormalLocal::ActTypeNormalLocal(std::string activityId) : _activityId(std::move(activityId)) { SetBaseConfig(); }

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
  _prerequisite = ActivityUtil::GetPrerequisite(row->Prerequisite, _activityId);
  return row;
}

Shared<IActivityType> ActTypeNormalLocal::TryJoinType(ActivityBase& activity, int lastJoinTime) {
  auto type = std::make_shared<ActTypeNormalLocal>(activity.ActivityId);
  if (!type->IsPrerequisiteComplete() || !type->CanJoinActivity(lastJoinTime)) return nullptr;
  return type;
}

Shared<IActivityType> ActTypeNormalLocal::TryRebuildType(ActivityBase& activity) {
  auto type = std::make_shared<ActTypeNormalLocal>(activity.ActivityId);
  if (!type->IsPrerequisiteComplete() || !type->IsNotInClosePeriod()) return nullptr;
  return type;
}

Shared<IActivityType> ActTypeNormalLocal::TryResumeType(ActivityBase& activity, int lastJoinTime) {
  auto type = std::make_shared<ActTypeNormalLocal>(activity.ActivityId);
  if (!type->IsJoined(lastJoinTime) || !type->IsPrerequisiteComplete() || !type->IsNotInClosePeriod()) return nullptr;
  return type;
}

const std::string& ActTypeNormalLocal::GetActivityId() const { return _activityId; }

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
  // After a clock that went back, what is known can also be of a later cycle.
  const bool isOfLater = lastUpdateTime >= _rewardTime && ActivityTypeEx::GetTimeNow() < _rewardTime;
  if (IsAlwaysOpen() || (lastUpdateTime >= _noticeTime && !isOfLater)) return false;
  if (auto activity = ActivityTypeEx::GetActivity(*this)) activity->Reset();
  return false;
}

void ActTypeNormalLocal::CheckActivityTime(int timeNow, EActivityState& actState) const {
  if (IsAlwaysOpen() || (_openTime <= timeNow && timeNow < _closeTime))
    actState = std::max(actState, EActivityState::Open);
  else if (_noticeTime <= timeNow && timeNow < _openTime)
    actState = std::max(actState, EActivityState::Notice);
  else if (!(_closeTime <= timeNow && timeNow < _rewardTime) || actState <= EActivityState::Open)
    actState = EActivityState::Closed;
}

bool ActTypeNormalLocal::IsInOpenPeriod() const {
  const int now = ActivityTypeEx::GetTimeNow();
  return IsAlwaysOpen() || (_openTime <= now && now < _closeTime);
}

bool ActTypeNormalLocal::IsInRewardPeriod() const {
  const int now = ActivityTypeEx::GetTimeNow();
  return _closeTime <= now && now < _rewardTime;
}

bool ActTypeNormalLocal::IsNotInClosePeriod() const {
  const int now = ActivityTypeEx::GetTimeNow();
  return IsAlwaysOpen() || (_noticeTime <= now && now < _rewardTime);
}

bool ActTypeNormalLocal::IsAfterRewardPoint() const { return ActivityTypeEx::GetTimeNow() >= _closeTime; }

bool ActTypeNormalLocal::CanJoinActivity(int lastJoinTime) const {
  return IsAlwaysOpen() || (!IsJoined(lastJoinTime) && IsInOpenPeriod());
}

void ActTypeNormalLocal::JoinActivity(uint32_t&) {}
int ActTypeNormalLocal::GetSecondsToOpen() const { return _openTime - ActivityTypeEx::GetTimeNow(); }
int ActTypeNormalLocal::GetSecondsToClose() const { return _closeTime - ActivityTypeEx::GetTimeNow(); }
bool ActTypeNormalLocal::IsInCurrentSn(uint32_t) const { return true; }

bool ActTypeNormalLocal::CheckTypeAlive(ActivityBase& activityBase) {
  return activityBase.Enabled() && IsNotInClosePeriod();
}

void ActTypeNormalLocal::Destroy() {
  _prerequisite = nullptr;
  ActivityAudioMapper::OnNoNeedAudioBank(_activityId);
}

bool ActTypeNormalLocal::IsPrerequisiteComplete() const { return !_prerequisite || _prerequisite->IsCompleted(); }
void ActTypeNormalLocal::InitWithAudio() { ActivityAudioMapper::OnNeedAudioBank(_activityId); }
void ActTypeNormalLocal::OnNetActState(uint32_t&) {}

}  // namespace GameActivity
