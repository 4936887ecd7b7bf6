#pragma once
#include <atomic>

#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"

namespace engine {

/// The values that Clock returns. Application updates them in every frame.
struct FrameTime {
  static constexpr double FixedStep = 0.02;

  std::atomic<TimeSource*> source;
  double started = 0;  // TimeSource::Real() at the program's start
  double time = 0;
  double delta = 0;
  double realDelta = 0;
  float scale = 1;
  int frame = 0;
  int fixedSteps = 0;

  void Start(TimeSource& from);
  void UseDeviceTime();  // makes Clock use the clocks of the device again
  void AdvanceFrame(double seconds);
};
extern FrameTime frameTime;

/// Decides when the waits of tasks and routines are over. Waits for a number of seconds use game time.
class GameClock : public RoutineClock {
 public:
  explicit GameClock(const FrameTime& time = frameTime) : _time(time) {}
  void StartTiming(Wait& wait) override;
  bool IsOver(Wait& wait) override;

 private:
  const FrameTime& _time;
};

/// The clock of the routines that components have started. Each kind of wait ends in its own phase of the frame.
class FrameClock : public GameClock {
 public:
  using GameClock::GameClock;
  bool IsOver(Wait& wait) override;
  Wait::For moment = Wait::For::Frame;  // the current phase: Frame, FixedStep or FrameEnd
};

}  // namespace engine
