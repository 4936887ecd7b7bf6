#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class GamePuzzleBlock;
class GamePuzzleNode;

/// The fall of a piece. Calculates the position of the piece in the board's space, and moves the view there. So neither
/// the screen size nor a running tween can change the simulation step in which the piece lands.
class GamePuzzleNodeFSMDropping {
 public:
  enum class TeleportDoingType { None, Entering, Leaving };

  PROPERTY Vector3 Position() const { return _position; }
  /// Starts a fall in the middle of the piece's cell.
  void Begin(GamePuzzleNode& view);
  /// Called when a fall begins and when it ends. Resets rotation, size and speed, and moves the piece to the column of
  /// its cell.
  void DoBeforeEntering(GamePuzzleNode& view);
  void SetTeleport(PuzzleDir inDir, PuzzleDir outDir);
  /// Accelerates the piece, and sets `distance` to its movement in this step. Returns true if that is more than the
  /// distance to `target`.
  bool UpdateVelocity(GamePuzzleNode& view, const GamePuzzleBlock& target, float& distance) const;
  /// Moves the piece by `distance`. A teleport has two phases: entering and leaving. Returns a bit mask of the phases
  /// whose effect must start in this step.
  int UpdateNodePosition(GamePuzzleNode& view, const GamePuzzleBlock& target, float distance);
  /// Draws the piece between its last two positions. `undrawnShare`: the share of the last movement that isn't shown
  /// yet (0 to 1).
  void InterpolateFall(GamePuzzleNode& view, float undrawnShare) const;
  /// Returns how far the piece falls in this step. Also limits its speed to the allowed range.
  static float GetDistance(GamePuzzleNode& view);

 private:
  void UpdateNodeDropPosition(GamePuzzleNode& view, const GamePuzzleBlock& target, float distance);
  /// Returns true if the effect of the entry must start in this step.
  bool DoTeleportEntring(GamePuzzleNode& view, const GamePuzzleBlock& target, float& distance);
  /// Returns true if the effect of the exit must start in this step.
  bool DoTeleportLeaving(GamePuzzleNode& view, float distance);

  Vector2 _position;
  Vector2 _lastStep;  // movement in the last step
  TeleportDoingType _doingTelePotType = TeleportDoingType::None;
  float _teleportDistance = 0;  // cells moved since the piece began to enter or leave the teleport
  PuzzleDir _teleportInDir = PuzzleDir::Down;
  PuzzleDir _teleportOutDir = PuzzleDir::Down;
};
