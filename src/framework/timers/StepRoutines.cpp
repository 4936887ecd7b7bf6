#include "framework/timers/StepRoutines.h"

void StepRoutines::AdvanceTime(double seconds) {
  _time.time += seconds;
  ++_time.frame;
}

void StepRoutines::RunRoutines() {
  for (auto moment : {Wait::For::Frame, Wait::For::FrameEnd}) {
    _clock.moment = moment;
    _runner.Step();
  }
}
