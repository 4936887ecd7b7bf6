#pragma once
#include "framework/SimpleSingleton.h"
#include "framework/timers/FrameTimerWorker.h"

/// One-shot timers on the puzzle clock. It lives for one level and is moved by the level's driver; what is started
/// between two levels ends with the next one's beginning.
class FrameLogicTimer : public SimpleSingleton<FrameLogicTimer> {
 public:
  int StartTimer(float seconds, Callback<void()> action);
  /// With the flag an action without delay runs inside the call.
  void StartTimer(float seconds, bool executeNowWithZeroDelay, Callback<void()> action);
  void StopTimer(int timerID);
  void ClearALL();
  void Update(float deltaTime, double current);
  void Destroy() override;

 private:
  MarlowFramework::FrameTimerWorker _worker;
};
