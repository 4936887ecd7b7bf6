#include "framework/timers/StepRoutines.h"

void StepRoutines::BeginStep(double seconds) {
  _time.time += seconds;
  ++_time.frame;
}

void StepRoutines::EndStep() {
  for (auto moment : {Wait::For::Frame, Wait::For::FrameEnd}) {
    _clock.moment = moment;
    _runner.Step();
  }
}
