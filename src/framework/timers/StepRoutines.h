#pragma once
#include "engine/core/time/FrameTime.h"
#include "engine/core/time/Running.h"

/// Runs coroutines in steps of fixed length, independent of the frame rate.
class StepRoutines {
 public:
  Running Start(Routine routine) { return _runner.Start(std::move(routine)); }
  void StopAll() { _runner.StopAll(); }
  /// Advances the time by one step. Call this at the beginning of the step. Then coroutines that are started during the
  /// step begin at the new time.
  void AdvanceTime(double seconds);
  void RunRoutines();

 private:
  FrameTime _time;
  FrameClock _clock{_time};
  RoutineRunner _runner{_clock};
};
