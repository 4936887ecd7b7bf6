#pragma once

/// The waits of a pooled view, on the puzzle clock. They end with the view, and with the use that they were for.
class ViewTimers {
 public:
  /// The view is the one that holds these timers. Without a delay the action still waits for the timers' next step.
  void After(Ref<Component> view, float seconds, Callback<void()> action);
  /// The action, for somebody else to call later.
  Callback<void()> UnlessStopped(Ref<Component> view, Callback<void()> action);
  void StopAll() { ++_use; }

 private:
  int _use = 0;
};
