#pragma once

namespace MarlowFramework {

/// One-shot timers, called in order of their due time. Timers with the same due time are called in the order in which
/// they were started, so that levels can be replayed. A timer that a callback starts is called in the next Update() at
/// the earliest. A timer that a callback stops may still be called in the current Update().
class FrameTimerWorker {
 public:
  int StartTimer(double current, float seconds, engine::Callback<void()> action);
  void StopTimer(int timerID);
  void ClearAll();
  void Update(float delta, double current);

 private:
  struct PendingAction {
    double triggerTime;
    int id;
    engine::Callback<void()> action;
    /// The order is reversed, so that the timer that is due first is at the top of the heap.
    bool operator<(const PendingAction& other) const;
  };
  void AddTimerInternal(PendingAction& action);
  void RemoveTimerInternal(int timerID);
  static void Invoke(const engine::Callback<void()>& action);

  std::vector<PendingAction> _queueingTimerActions;
  std::vector<int> _queueingStopTimerActions;
  std::vector<PendingAction> _actions;  // a heap
  std::vector<PendingAction> _executing;
};

}  // namespace MarlowFramework
