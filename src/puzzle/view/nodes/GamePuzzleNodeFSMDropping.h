#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class GamePuzzleBlock;
class GamePuzzleNode;

/// The fall of a piece. It keeps the place itself, in the board's space, and the view only follows: so neither the
/// screen's size nor a running tween changes the step in which a piece lands.
class GamePuzzleNodeFSMDropping {
 public:
  enum class TeleportDoingType { None, Entering, Leaving };

  PROPERTY Vector3 Position() const { return _position; }
  /// From the middle of the piece's cell.
  void Begin(GamePuzzleNode& view);
  /// Upright, at full size and starting speed, in its cell's column: when a fall begins and when it ends.
  void DoBeforeEntering(GamePuzzleNode& view);
  void SetTeleport(PuzzleDir inDir, PuzzleDir outDir);
  /// Gives this step's way and speeds the piece up. True when that way reaches past the cell.
  bool UpdateVelocity(GamePuzzleNode& view, const GamePuzzleBlock& target, float& distance) const;
  /// Gives the phases whose effect is due in this step, as bits.
  int UpdateNodePosition(GamePuzzleNode& view, const GamePuzzleBlock& target, float distance);
  /// Where it was before that share of its last way.
  void Show(GamePuzzleNode& view, float undrawn) const;
  static float GetDistance(GamePuzzleNode& view);

 private:
  void UpdateNodeDropPosition(GamePuzzleNode& view, const GamePuzzleBlock& target, float distance);
  bool DoTeleportEntring(GamePuzzleNode& view, const GamePuzzleBlock& target, float& distance);
  bool DoTeleportLeaving(GamePuzzleNode& view, float distance);

  Vector2 _position;
  Vector2 _way;  // of the last step
  TeleportDoingType _doingTelePotType = TeleportDoingType::None;
  float _teleportDistance = 0;  // in this phase, in cells
  PuzzleDir _teleportInDir = PuzzleDir::Down;
  PuzzleDir _teleportOutDir = PuzzleDir::Down;
};
