#include "events/ActivityNetStateComponent.h"

#include "Activity.pb.h"
#include "events/ActivityManager.h"
#include "framework/clock/TimeUtility.h"
#include "framework/clock/UnbiasedTime.h"

namespace {

int64_t TimePassed() { return UnbiasedTime::Instance()->GetSystemClockUpTime() + TimeUtility::CHEAT_TIME_OFFSET; }

}  // namespace

ActivityNetStateComponent::ActivityNetStateComponent(const Protocol::ActivityBaseInfo& data)
    : Data(std::make_shared<Protocol::ActivityBaseInfo>(data)), _lastUpdateTime(TimePassed()) {}

ActivityNetStateComponent::~ActivityNetStateComponent() = default;

void ActivityNetStateComponent::UpdateFromNetState(const Protocol::ActivityBaseInfo& data) {
  *Data = data;
  _lastUpdateTime = TimePassed();
  _isWaiting = false;
}

bool ActivityNetStateComponent::UpdateNetState(ActivityBase* activity) {
  if (!activity) return true;
  CountDown();
  if (Data->nextstatecountdown() > 0) return false;
  activity->SetEnabled(false);
  _isWaiting = true;
  ActivityManager::Instance()->RefreshRemoteActivityByTime();
  return true;
}

void ActivityNetStateComponent::CountDown() {
  const int64_t now = TimePassed();
  const int64_t seconds = std::max<int64_t>(now - std::exchange(_lastUpdateTime, now), 0);
  Data->set_closecountdown(Data->closecountdown() - seconds);
  Data->set_nextstatecountdown(Data->nextstatecountdown() - seconds);
}

int ActivityNetStateComponent::GetCloseCountDown() {
  CountDown();
  return static_cast<int>(Data->closecountdown());
}

void ActivityNetStateComponent::StopWaiting() {
  if (IsWaiting()) Data->set_nextstatecountdown(0);
  _isWaiting = false;
}

/// A closed event is not ticked, but its next run has to be heard of too.
bool ActivityNetStateComponent::IsWaiting() const {
  const int64_t next = Data->nextstatecountdown();
  return _isWaiting || (next > 0 && TimePassed() - _lastUpdateTime >= next);
}
