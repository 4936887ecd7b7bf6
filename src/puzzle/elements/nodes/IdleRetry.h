#pragma once

class PuzzleNodeInstance;

/// Some pieces throw other pieces when they pop, and need room for them. If there isn't enough room, this class repeats
/// the pop as soon as the board is idle and has room, before the player can make a move.
class IdleRetry {
 public:
  /// Starts waiting, and cancels an earlier wait. `hasRoom` is called every frame while the board is idle. It must not
  /// use the level's random generator, because then the level would depend on how long the player thinks.
  void Start(PuzzleNodeInstance& node, Callback<bool()> hasRoom);
  void Stop();

 private:
  static Routine PopWhenIdleWithRoom(Ref<PuzzleNodeInstance> node, Callback<bool()> hasRoom);

  Running _waitingRoutine;
};
