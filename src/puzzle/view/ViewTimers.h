#pragma once

/// Timers of a pooled view. They use the level's clock (PuzzleTimer). They are cancelled when the view is destroyed,
/// and by StopAll() when the view is reused.
class ViewTimers {
 public:
  /// Runs the action after this many seconds. Never runs it within this call: 0 means the next update of the timers.
  /// `view` must be the component that owns these timers.
  void After(Ref<Component> view, float seconds, Callback<void()> action);
  /// Wraps an action: the returned callback does nothing if StopAll() was called or the view was destroyed in the
  /// meantime.
  Callback<void()> UnlessStopped(Ref<Component> view, Callback<void()> action);
  void StopAll() { ++_generation; }

 private:
  int _generation = 0;
};
