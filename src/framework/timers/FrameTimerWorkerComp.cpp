#include "framework/timers/FrameTimerWorkerComp.h"

#include "engine/core/CustomErrorBoundary.h"
#include "engine/core/Log.h"
#include "engine/core/objects/SceneObject.h"
#include "framework/MarlowEventManager.h"
#include "framework/timers/TimerIds.h"

namespace MarlowFramework {

int FrameTimerWorkerComp::StartTimer(double current, float seconds, engine::Callback<void()> action, bool hasHost,
                                     Ref<Component> hostBehavior) {
  if (!action) return InvalidTimerIndex;
  int id = TimerIds::Next();
  _waitingTimers.push_back({current + seconds, std::move(action), hasHost, hostBehavior, id});
  return id;
}

void FrameTimerWorkerComp::StopTimer(int timerGuid) {
  if (timerGuid != InvalidTimerIndex) _cancelGuid.push_back(timerGuid);
}

void FrameTimerWorkerComp::ClearAll() {
  auto cleared = std::exchange(*this, {});  // moved out first: destructors of captured objects may start timers
}

void FrameTimerWorkerComp::Update(float, double current) {
  SelectTimer(current);
  InvokeTimer();
}

void FrameTimerWorkerComp::SelectTimer(double current) {
  constexpr double Nearly = 1e-6;  // tolerance for rounding errors, so that a delay of N frames ends in frame N
  std::sort(_cancelGuid.begin(), _cancelGuid.end());
  size_t kept = 0;
  for (PendingTimer& timer : _waitingTimers) {
    if (std::binary_search(_cancelGuid.begin(), _cancelGuid.end(), timer.Guid))
      _delTimers.push_back(std::move(timer));
    else if (current + Nearly >= timer.TriggerTime)
      _executeTimers.push_back(std::move(timer));
    else if (PendingTimer& place = _waitingTimers[kept++]; &place != &timer)
      place = std::move(timer);
  }
  _waitingTimers.erase(_waitingTimers.begin() + kept, _waitingTimers.end());
  _cancelGuid.clear();
  _delTimers.clear();  // clear this list last: destructors of captured objects may call StopTimer()
}

void FrameTimerWorkerComp::InvokeTimer() {
  std::sort(_executeTimers.begin(), _executeTimers.end(), [](const PendingTimer& a, const PendingTimer& b) {
    return a.TriggerTime != b.TriggerTime ? a.TriggerTime < b.TriggerTime : a.Guid < b.Guid;
  });
  for (size_t at = 0; at < _executeTimers.size(); ++at)
    Invoke(PendingTimer(_executeTimers[at]));  // a copy, because the action may call ClearAll()
  _executeTimers.clear();
}

void FrameTimerWorkerComp::Invoke(const PendingTimer& timer) {
  if (timer.HasHost && !timer.HostBehavior) {
    Log::Info("{0}Timer Host Life Check Fail {1}", LogTag, timer.Action.Text());
    return;
  }
  try {
    timer.Action();
  } catch (const std::exception& error) {
    ReportCrash(timer, error.what());
  } catch (...) {
    ReportCrash(timer, "unknown");
  }
}

void FrameTimerWorkerComp::ReportCrash(const PendingTimer& timer, const std::string& reason) {
  std::string host = timer.HostBehavior ? timer.HostBehavior->Object()->Name() : "";
  TimerCrashEvent crash;
  crash.message = fmt::format("{}Timer Crash {} withHost:{} Reason:{}", LogTag, timer.Action.Text(), host, reason);
  Log::Error(crash.message);
  CustomErrorBoundary::ReportException("FrameTimer");
  MarlowEventManager::instance()->Raise(crash);
}

}  // namespace MarlowFramework
