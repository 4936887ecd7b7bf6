#include "events/ActivityNetStateComponent.h"

#include "Activity.pb.h"
#include "events/ActivityManager.h"
#include "framework/clock/TimeUtility.h"

ActivityNetStateComponent::ActivityNetStateComponent(const Protocol::ActivityBaseInfo& data)
    : Data(std::make_shared<Protocol::ActivityBaseInfo>(data)), _lastUpdateTime(TimeUtility::GetTimeStamp()) {}

ActivityNetStateComponent::~ActivityNetStateComponent() = default;

void ActivityNetStateComponent::UpdateFromNetState(const Protocol::ActivityBaseInfo& data) {
  *Data = data;
  _lastUpdateTime = TimeUtility::GetTimeStamp();
  _isWaiting = false;
}

bool ActivityNetStateComponent::UpdateNetState(ActivityBase* activity) {
  if (!activity) return true;
  const int now = TimeUtility::GetTimeStamp();
  const int elapsed = now - std::exchange(_lastUpdateTime, now);
  if (elapsed >= 0) {
    CountDown(elapsed);
    if (Data->nextstatecountdown() > 0) return false;
  }
  activity->SetEnabled(false);
  _isWaiting = true;
  ActivityManager::Instance()->RefreshRemoteActivityByTime();
  return true;
}

void ActivityNetStateComponent::CountDown(int seconds) {
  Data->set_closecountdown(Data->closecountdown() - seconds);
  Data->set_nextstatecountdown(Data->nextstatecountdown() - seconds);
}

int ActivityNetStateComponent::GetCloseCountDown() {
  const int now = TimeUtility::GetTimeStamp();
  CountDown(std::max(now - std::exchange(_lastUpdateTime, now), 0));
  return static_cast<int>(Data->closecountdown());
}

void ActivityNetStateComponent::StopWaiting() {
  if (IsWaiting()) Data->set_nextstatecountdown(0);
  _isWaiting = false;
}

/// A closed event is not ticked, but its next run has to be heard of too.
bool ActivityNetStateComponent::IsWaiting() const {
  const int64_t next = Data->nextstatecountdown();
  return _isWaiting || (next > 0 && TimeUtility::GetTimeStamp() - _lastUpdateTime >= next);
}
