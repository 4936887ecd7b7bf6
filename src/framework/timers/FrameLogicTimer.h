#pragma once
#include "framework/SimpleSingleton.h"
#include "framework/timers/FrameTimerWorker.h"

/// One-shot timers that use puzzle time. The instance exists for one level and is updated by PuzzleGameMain. Timers
/// that are started between two levels are dropped when the next level begins.
class FrameLogicTimer : public SimpleSingleton<FrameLogicTimer> {
 public:
  int StartTimer(float seconds, Callback<void()> action);
  /// Calls the action after `seconds` of puzzle time. If executeNowWithZeroDelay is true and `seconds` is 0 or less,
  /// calls the action immediately.
  void StartTimer(float seconds, bool executeNowWithZeroDelay, Callback<void()> action);
  void StopTimer(int timerID);
  void ClearALL();
  void Update(float deltaTime, double current);
  void Destroy() override;

 private:
  MarlowFramework::FrameTimerWorker _worker;
};
