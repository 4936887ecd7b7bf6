#pragma once

class PuzzleNodeInstance;

/// Lets a piece that found no room for what it throws try again: it pops by itself once the board is at rest.
class IdleRetry {
 public:
  /// In place of one that is waiting.
  void Start(PuzzleNodeInstance& node);
  void Stop();

 private:
  static Routine crWaitForAllIdle(Ref<PuzzleNodeInstance> node);

  Running _waitingRoutine;
};
