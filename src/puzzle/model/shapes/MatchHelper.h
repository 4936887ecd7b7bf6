#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/FastVector2Int.h"

class PuzzleBoard;

/// Functions that check single cells, for all searches for shapes. For coordinates outside the board, they return false
/// or nothing.
class MatchHelper {
 public:
  /// Returns the colour of the piece at `point`, or nothing if the piece can't be part of a match.
  static std::optional<NodeValue> GetMatchableColour(FastVector2Int point, PuzzleBoard& board, bool needActive);
  static bool IsCanMatch(FastVector2Int point1, FastVector2Int point2, PuzzleBoard& board, bool needActive);
  static bool IsCanMoveBlock(FastVector2Int point, PuzzleBoard& board);
  /// True if a piece of a new shape can be placed in this cell.
  static bool IsLegalBlock(FastVector2Int point, PuzzleBoard& board);
  static bool IsNormalNode(FastVector2Int point, PuzzleBoard& board);
};
