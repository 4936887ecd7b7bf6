#pragma once
#include "puzzle/model/board/FastVector2Int.h"

/// Base class of PuzzleSceneInstance, the model of a running level.
class PuzzleScene : public Tracked {
 public:
  /// The numbers are stored in levels. TeleportTo leads from the entry of a teleport to its exit, TeleportFrom back to
  /// the entry.
  enum class PuzzleDir {
    Down,
    Left,
    Up,
    Right,
    Count,
    DownLeft,
    DownRight,
    UpLeft,
    UpRight,
    TeleportFrom,
    TeleportTo,
    None
  };
};
using PuzzleDir = PuzzleScene::PuzzleDir;

inline constexpr PuzzleDir StraightDirs[] = {PuzzleDir::Down, PuzzleDir::Left, PuzzleDir::Up, PuzzleDir::Right};

constexpr bool IsStraight(PuzzleDir dir) { return dir >= PuzzleDir::Down && dir < PuzzleDir::Count; }
constexpr bool IsTeleport(PuzzleDir dir) { return dir == PuzzleDir::TeleportFrom || dir == PuzzleDir::TeleportTo; }

/// Returns the offset to the neighbour in this direction. Returns (0, 0) if the direction is neither straight nor
/// diagonal.
constexpr FastVector2Int OffsetOf(PuzzleDir dir) {
  constexpr FastVector2Int offsets[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}, {0, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
  return dir >= PuzzleDir::Down && dir <= PuzzleDir::UpRight ? offsets[static_cast<int>(dir)] : FastVector2Int();
}
