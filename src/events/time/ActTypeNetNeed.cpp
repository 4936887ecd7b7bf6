#include "events/time/ActTypeNetNeed.h"

#include "Activity.pb.h"
#include "events/ActivityManager.h"
#include "events/ActivityNetStateComponent.h"
#include "events/ActivityUtil.h"
#include "events/time/ActivityTypeEx.h"

namespace GameActivity {

ActTypeNetNeed::ActTypeNetNeed(std::string activityId) : ActTypeBase(std::move(activityId)) { InitPrerequisite(); }

void ActTypeNetNeed::InitPrerequisite() {
  if (auto state = NetActivityState())
    _prerequisite = ActivityUtil::GetPrerequisite(state->prerequisite(), _activityId);
}

bool ActTypeNetNeed::TryJoinType(ActivityBase& activity, int lastJoinTime, Shared<IActivityType>& actType) {
  actType = std::make_shared<ActTypeNetNeed>(activity.ActivityId);
  return actType->IsPrerequisiteComplete() && actType->CanJoinActivity(lastJoinTime);
}

bool ActTypeNetNeed::TryRebuildType(ActivityBase& activity, Shared<IActivityType>& actType) {
  auto type = std::make_shared<ActTypeNetNeed>(activity.ActivityId);
  actType = type;
  auto state = type->NetActivityState();
  return state && type->IsPrerequisiteComplete() && state->activitysn() == activity.ActivitySn();
}

const Protocol::ActivityBaseInfo* ActTypeNetNeed::NetActivityState() const {
  auto component = ActivityManager::Instance()->GetActivityNetState(_activityId);
  return component ? component->Data.get() : nullptr;
}

bool ActTypeNetNeed::SetConfig(std::string& parentActivity, int&) {
  auto state = NetActivityState();
  parentActivity = state ? state->parentactivityid() : "";
  return true;
}

bool ActTypeNetNeed::SetEnable() const { return NetActivityState(); }

bool ActTypeNetNeed::UpdateActivity(int) {
  auto component = ActivityManager::Instance()->GetActivityNetState(_activityId);
  return component && component->UpdateNetState(ActivityTypeEx::GetActivity(*this).Get());
}

ActTypeBase::Phase ActTypeNetNeed::PhaseAt(int) const {
  auto state = NetActivityState();
  if (!state) return Phase::Unknown;
  switch (state->state()) {
    case Protocol::AC_NOTICE:
      return Phase::Notice;
    case Protocol::AC_OPEN:
      return Phase::Open;
    case Protocol::AC_REWARD:
      return Phase::Reward;
    default:
      return Phase::Over;
  }
}

bool ActTypeNetNeed::CanJoinActivity(int) const {
  auto activity = ActivityTypeEx::GetActivity(*this);
  return IsInOpenPeriod() && (!activity || !IsInCurrentSn(activity->ActivitySn()));
}

void ActTypeNetNeed::JoinActivity(uint32_t& activitySn) {
  auto state = NetActivityState();
  if (!state) return;
  activitySn = state->activitysn();
  if (auto activity = ActivityTypeEx::GetActivity(*this)) activity->Reset();
}

int ActTypeNetNeed::GetSecondsToOpen() const {
  auto state = NetActivityState();
  return state && state->nextstate() == Protocol::AC_OPEN ? static_cast<int>(state->nextstatecountdown()) : 0;
}

int ActTypeNetNeed::GetSecondsToClose() const {
  auto component = ActivityManager::Instance()->GetActivityNetState(_activityId);
  return component ? component->GetCloseCountDown() : 0;
}

bool ActTypeNetNeed::IsInCurrentSn(uint32_t activitySn) const {
  auto state = NetActivityState();
  return !state || state->activitysn() == activitySn;
}

bool ActTypeNetNeed::CheckTypeAlive(ActivityBase&) { return IsNotInClosePeriod(); }

}  // namespace GameActivity
