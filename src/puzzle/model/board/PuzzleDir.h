#pragma once
#include "puzzle/model/board/FastVector2Int.h"

/// Base of a level's model.
class PuzzleScene : public Tracked {
 public:
  /// The numbers are stored in levels. The teleport directions name the link between an entry and its exit.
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

/// Zero for what is neither straight nor diagonal.
constexpr FastVector2Int OffsetOf(PuzzleDir dir) {
  constexpr FastVector2Int offsets[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}, {0, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
  return dir >= PuzzleDir::Down && dir <= PuzzleDir::UpRight ? offsets[static_cast<int>(dir)] : FastVector2Int();
}
