#pragma once
#include "engine/core/time/FrameTime.h"
#include "engine/core/time/Running.h"

/// Runs routines as the frames run theirs, but by steps that do not hang on the frames.
class StepRoutines {
 public:
  Running Start(Routine routine) { return _runner.Start(std::move(routine)); }
  void StopAll() { _runner.Clear(); }
  /// What is started from now on belongs to the new step.
  void BeginStep(double seconds);
  void EndStep();

 private:
  FrameTime _time;
  FrameClock _clock{_time};
  RoutineRunner _runner{_clock};
};
