#pragma once
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/shapes/PopPattern.h"

class PuzzleBlockInstance;

class PuzzleDirUtility {
 public:
  /// Returns the direction along the longer axis. If both are equally long, the direction is vertical. Returns Down if
  /// both positions are the same.
  static PuzzleDir GetDir(Vector3 from, Vector3 to);
  /// Returns the direction along the longer axis. If both are equally long, the direction is horizontal. Returns None
  /// if both cells are the same.
  static PuzzleDir GetDir(FastVector2Int source, FastVector2Int target);
  static PuzzleDir GetDir(const PuzzleBlockInstance* source, const PuzzleBlockInstance* target);

  static PuzzleDir GetOppositeDir(PuzzleDir dir);
  /// For scripts: maps each direction to its opposite. Contains only directions that have an opposite.
  PROPERTY static Table<PuzzleDir, PuzzleDir> OppositeDir();
  /// Returns (0, 0) for None and the teleport directions.
  static Vector2 ToVector2(PuzzleDir dir);
  /// Returns the offset in cells, or (0, 0) for None and the teleport directions.
  static FastVector2Int ToOffset(PuzzleDir dir);

  /// Returns the direction after a turn of 45°.
  static PuzzleDir GetNextDirClockWise(PuzzleDir dir);
  static PuzzleDir GetNextDirCounterClockWise(PuzzleDir dir);

  static PuzzleDir PatternToOrientation(PopPattern pattern);
};
