#pragma once
#include "framework/SimpleSingleton.h"

/// The clock of a running level. It moves only when the level's driver moves it, and starts anew with each level. The
/// rules go by steps of one length; when those are done, deltaTime is the frame's, for what is drawn.
class PuzzleTimer : public SimpleSingleton<PuzzleTimer> {
 public:
  static constexpr float Step = 1.f / 60;

  /// Exact: what follows a swap must not hang on how long the player has thought.
  PROPERTY static double time() { return Instance()->_currentTime; }
  PROPERTY static float deltaTime() { return Instance()->_deltaTime; }

  void Update(float deltaTime);
  void UpdateDeltaTime(float scale);

 private:
  double _currentTime = 0;
  float _deltaTime = 0;
};
