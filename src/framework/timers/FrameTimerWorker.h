#pragma once

namespace MarlowFramework {

/// One-shot timers that fire by due time and, within one due time, in start order: levels replay. What a callback
/// starts or stops counts from the next update on.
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
    /// For a heap whose top is due first.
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
