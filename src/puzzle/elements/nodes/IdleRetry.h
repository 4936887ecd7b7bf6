#pragma once

class PuzzleNodeInstance;

/// Lets a piece that found no room for what it throws try again: it pops by itself once the board is at rest and
/// has some, before the player can move.
class IdleRetry {
 public:
  /// In place of one that is waiting. The question must draw nothing: it is asked for as long as the player thinks.
  void Start(PuzzleNodeInstance& node, Callback<bool()> hasRoom);
  void Stop();

 private:
  static Routine crWaitForAllIdle(Ref<PuzzleNodeInstance> node, Callback<bool()> hasRoom);

  Running _waitingRoutine;
};
