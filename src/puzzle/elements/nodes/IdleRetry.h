#pragma once

class PuzzleNodeInstance;

/// Lets a piece that found no room for what it throws try again: it pops by itself when the board comes to rest and
/// has some, before the player can move.
class IdleRetry {
 public:
  /// In place of one that is waiting. The question must draw nothing: it is asked at each rest.
  void Start(PuzzleNodeInstance& node, Callback<bool()> hasRoom);
  void Stop();

 private:
  static Routine crWaitForAllIdle(Ref<PuzzleNodeInstance> node, Callback<bool()> hasRoom);

  Running _waitingRoutine;
};
