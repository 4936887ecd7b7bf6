#pragma once
#include "engine/core/objects/Component.h"

namespace MarlowFramework {

/// One-shot timers on a clock that their owner reads. An update first selects what is due, then calls it, so what a
/// callback starts or stops counts from the next update on.
class FrameTimerWorkerComp {
 public:
  static constexpr int InvalidTimerIndex = std::numeric_limits<int>::min();
  static constexpr const char* LogTag = "[TimerWorker]";

  /// The timer's id; InvalidTimerIndex, and no timer, without an action.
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
