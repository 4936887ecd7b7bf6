#pragma once
#include "framework/SimpleSingleton.h"

/// The clock of a running level. It moves only when the level's driver moves it, and starts anew with each level.
class PuzzleTimer : public SimpleSingleton<PuzzleTimer> {
 public:
  PROPERTY static float time() { return Instance()->_currentTime; }
  PROPERTY static float deltaTime() { return Instance()->_deltaTime; }

  void Update(float deltaTime);
  void UpdateDeltaTime(float scale);

 private:
  float _currentTime = 0;
  float _deltaTime = 0;
};
