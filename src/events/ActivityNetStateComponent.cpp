#include "events/ActivityNetStateComponent.h"

#include "Activity.pb.h"
#include "clock/TimeUtility.h"
#include "events/ActivityManager.h"

ActivityNetStateComponent::ActivityNetStateComponent(const Protocol::ActivityBaseInfo& data)
    : Data(std::make_shared<Protocol::ActivityBaseInfo>()) {
  UpdateFromNetState(data);
}

ActivityNetStateComponent::~ActivityNetStateComponent() = default;

std::unique_ptr<ActivityNetStateComponent> ActivityNetStateComponent::NewState(const Protocol::ActivityBaseInfo& data) {
  return std::unique_ptr<ActivityNetStateComponent>(new ActivityNetStateComponent(data));
}

/// Stores a new state from the server. Its countdowns start at the real time, but ActivityManager::TimeNow() stands
/// still while the player is in a won level. So the difference between the two times is added to the countdowns.
void ActivityNetStateComponent::UpdateFromNetState(const Protocol::ActivityBaseInfo& data) {
  _lastUpdateTime = ActivityManager::Instance()->TimeNow();
  const int behind = TimeUtility::GetTimeStamp() - _lastUpdateTime;
  const auto left = [behind](int64_t seconds) { return seconds > 0 ? seconds + behind : seconds; };
  *Data = data;
  Data->set_closecountdown(left(data.closecountdown()));
  Data->set_nextstatecountdown(left(data.nextstatecountdown()));
  _isWaiting = false;
}

bool ActivityNetStateComponent::UpdateNetState(ActivityBase* activity) {
  if (!activity) return true;
  UpdateCountdowns();
  if (Data->nextstatecountdown() > 0) return false;
  activity->SetEnabled(false);
  _isWaiting = true;
  ActivityManager::Instance()->RefreshRemoteActivityByTime();
  return true;
}

void ActivityNetStateComponent::UpdateCountdowns() {
  const int now = ActivityManager::Instance()->TimeNow();
  const int seconds = std::max(now - std::exchange(_lastUpdateTime, now), 0);
  Data->set_closecountdown(Data->closecountdown() - seconds);
  Data->set_nextstatecountdown(Data->nextstatecountdown() - seconds);
}

int ActivityNetStateComponent::GetCloseCountDown() {
  UpdateCountdowns();
  return static_cast<int>(Data->closecountdown());
}

void ActivityNetStateComponent::StopWaiting() {
  if (IsWaiting()) Data->set_nextstatecountdown(0);
  _isWaiting = false;
}

/// Compares the stored countdown with the clock, because the countdowns of a closed event aren't updated. Without this,
/// the game would never ask the server for the next run of a closed event.
bool ActivityNetStateComponent::IsWaiting() const {
  const int64_t next = Data->nextstatecountdown();
  return _isWaiting || (next > 0 && ActivityManager::Instance()->TimeNow() - _lastUpdateTime >= next);
}
