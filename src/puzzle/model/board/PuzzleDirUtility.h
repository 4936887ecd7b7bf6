#pragma once
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/model/shapes/PopPattern.h"

class PuzzleBlockInstance;

class PuzzleDirUtility {
 public:
  /// Along the longer axis. A tie is vertical here, and no way at all is Down.
  static PuzzleDir GetDir(Vector3 from, Vector3 to);
  /// Along the longer axis. A tie is horizontal here, and no way at all is None.
  static PuzzleDir GetDir(FastVector2Int source, FastVector2Int target);
  static PuzzleDir GetDir(const PuzzleBlockInstance* source, const PuzzleBlockInstance* target);

  static PuzzleDir GetOppositeDir(PuzzleDir dir);
  /// For scripts: every direction that has one.
  PROPERTY static Table<PuzzleDir, PuzzleDir> OppositeDir();
  /// Zero for what is no direction on the board, teleports included.
  static Vector2 ToVector2(PuzzleDir dir);
  /// The same in whole cells.
  static FastVector2Int ToOffset(PuzzleDir dir);

  /// By an eighth of a turn.
  static PuzzleDir GetNextDirClockWise(PuzzleDir dir);
  static PuzzleDir GetNextDirCounterClockWise(PuzzleDir dir);

  static PuzzleDir PatternToOrientation(PopPattern pattern);
};
