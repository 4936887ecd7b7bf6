#pragma once
#include "engine/core/objects/Component.h"
#include "framework/MarlowGameEvent.h"

namespace MarlowFramework {

/// Raised when the action of a timer has thrown an exception.
class TimerCrashEvent : public MarlowGameEvent {
 public:
  std::string message;
};

/// One-shot timers. The owner passes the current time. Update() first collects all timers that are due, then calls
/// them. So a timer that a callback starts is called in the next Update() at the earliest, and a timer that a callback
/// stops may still be called in the current Update().
class FrameTimerWorkerComp {
 public:
  static constexpr int InvalidTimerIndex = std::numeric_limits<int>::min();
  static constexpr const char* LogTag = "[TimerWorker]";

  /// Returns the timer's id. If `action` is empty, creates no timer and returns InvalidTimerIndex.
  int StartTimer(double current, float seconds, engine::Callback<void()> action, bool hasHost,
                 Ref<Component> hostBehavior);
  void StopTimer(int timerGuid);
  void ClearAll();
  void Update(float delta, double current);

 private:
  struct PendingTimer {
    double TriggerTime;
    engine::Callback<void()> Action;
    bool HasHost;
    Ref<Component> HostBehavior;
    int Guid;
  };
  void SelectTimer(double current);
  void InvokeTimer();
  static void Invoke(const PendingTimer& timer);
  static void ReportCrash(const PendingTimer& timer, const std::string& reason);

  std::vector<PendingTimer> _waitingTimers;  // in start order
  std::vector<PendingTimer> _executeTimers;
  std::vector<PendingTimer> _delTimers;
  std::vector<int> _cancelGuid;
};

}  // namespace MarlowFramework
