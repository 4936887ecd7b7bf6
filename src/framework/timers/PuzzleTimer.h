#pragma once
#include "framework/SimpleSingleton.h"

/// The clock of the running level. PuzzleGameMain advances it, and it starts at 0 in each level. The rules of a level
/// run in steps of fixed length. After the steps of a frame, deltaTime() returns the duration of the frame, for
/// animations.
class PuzzleTimer : public SimpleSingleton<PuzzleTimer> {
 public:
  static constexpr float Step = 1.f / 60;

  /// A double, because a float gets less precise with time. The result of a swap would then depend on how long the
  /// player has waited.
  PROPERTY static double time() { return Instance()->_currentTime; }
  PROPERTY static float deltaTime() { return Instance()->_deltaTime; }

  /// Advances the clock. FrameLogicTimer calls the timers that are due.
  void Update(float deltaTime);
  /// Sets deltaTime() to the duration of this frame, multiplied by `scale`. The clock is not advanced.
  void UpdateDeltaTime(float scale);

 private:
  double _currentTime = 0;
  float _deltaTime = 0;
};
