#include "framework/timers/PuzzleTimer.h"

#include "engine/core/time/Clock.h"

void PuzzleTimer::Update(float deltaTime) {
  _currentTime += deltaTime;
  _deltaTime = deltaTime;
}

void PuzzleTimer::UpdateDeltaTime(float scale) { _deltaTime = Clock::Delta() * scale; }
