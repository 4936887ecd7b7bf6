#include "events/time/ActTypeNetNeed.h"

#include "Activity.pb.h"
#include "events/ActivityManager.h"
#include "events/ActivityNetStateComponent.h"
#include "events/ActivityUtil.h"
#include "events/time/ActivityTypeEx.h"

namespace GameActivity {

ActTypeNetNeed::ActTypeNetNeed(std::string activityId) : ActTypeBase(std::move(activityId)) {
  if (auto state = NetActivityState())
    _prerequisite = ActivityUtil::GetPrerequisite(state->prerequisite(), _activityId);
}

Shared<IActivityType> ActTypeNetNeed::TryJoinType(ActivityBase& activity, int lastJoinTime) {
  auto type = std::make_shared<ActTypeNetNeed>(activity.ActivityId);
  if (!type->IsPrerequisiteComplete() || !type->CanJoinActivity(lastJoinTime)) return nullptr;
  return type;
}

Shared<IActivityType> ActTypeNetNeed::TryRebuildType(ActivityBase& activity) {
  auto type = std::make_shared<ActTypeNetNeed>(activity.ActivityId);
  auto state = type->NetActivityState();
  if (!state || !type->IsPrerequisiteComplete() || state->activitysn() != activity.ActivitySn()) return nullptr;
  return type;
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

ActTypeBase::Window ActTypeNetNeed::WindowAt(int) const {
  auto state = NetActivityState();
  if (!state) return Window::Unknown;
  switch (state->state()) {
    case Protocol::AC_NOTICE:
      return Window::Notice;
    case Protocol::AC_OPEN:
      return Window::Open;
    case Protocol::AC_REWARD:
      return Window::Reward;
    default:
      return Window::Over;
  }
}

bool ActTypeNetNeed::CanJoinActivity(int) const {
  if (!IsInOpenPeriod()) return false;
  auto activity = ActivityTypeEx::GetActivity(*this);
  return !activity || activity->ActivitySn() != NetActivityState()->activitysn();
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
