#include "framework/timers/FrameLogicTimer.h"

#include "framework/timers/PuzzleTimer.h"

int FrameLogicTimer::StartTimer(float seconds, Callback<void()> action) {
  return _worker.StartTimer(PuzzleTimer::time(), seconds, std::move(action));
}

void FrameLogicTimer::StartTimer(float seconds, bool executeNowWithZeroDelay, Callback<void()> action) {
  if (seconds <= 0 && executeNowWithZeroDelay)
    action();
  else
    StartTimer(seconds, std::move(action));
}

void FrameLogicTimer::StopTimer(int timerID) { _worker.StopTimer(timerID); }

void FrameLogicTimer::ClearALL() { _worker.ClearAll(); }

void FrameLogicTimer::Update(float deltaTime, double current) { _worker.Update(deltaTime, current); }

void FrameLogicTimer::Destroy() {
  SimpleSingleton::Destroy();
  ClearALL();
}
