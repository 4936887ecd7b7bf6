#pragma once
#include <atomic>

#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"

namespace engine {

/// The numbers behind Clock. The application moves them on.
struct FrameTime {
  static constexpr double FixedStep = 0.02;

  std::atomic<TimeSource*> source;
  double started = 0;  // of the source's real time
  double time = 0;
  double delta = 0;
  double realDelta = 0;
  float scale = 1;
  int frame = 0;
  int fixedSteps = 0;

  void Start(TimeSource& from);
  void End();  // back to the device's time
  void Move(double seconds);
};
extern FrameTime frameTime;

/// Game time for routines and tasks, unless it is given another.
class GameClock : public RoutineClock {
 public:
  explicit GameClock(const FrameTime& time = frameTime) : _time(time) {}
  void Begin(Wait& wait) override;
  bool Over(Wait& wait) override;

 private:
  const FrameTime& _time;
};

/// The frame's own routines: each kind of wait ends in its place of the frame.
class FrameClock : public GameClock {
 public:
  using GameClock::GameClock;
  bool Over(Wait& wait) override;
  Wait::For moment = Wait::For::Frame;  // or FixedStep, or FrameEnd
};

}  // namespace engine
