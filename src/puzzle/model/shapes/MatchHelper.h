#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/FastVector2Int.h"

class PuzzleBoard;

/// What all searches for shapes ask about a position. Outside the board the answer is no.
class MatchHelper {
 public:
  /// The colour with which the piece there takes part in matches; nothing when it does not.
  static std::optional<NodeValue> MatchColour(FastVector2Int point, PuzzleBoard& board, bool needActive);
  static bool IsCanMatch(FastVector2Int point1, FastVector2Int point2, PuzzleBoard& board, bool needActive);
  static bool IsCanMoveBlock(FastVector2Int point, PuzzleBoard& board);
  static bool IsLegalBlock(FastVector2Int point, PuzzleBoard& board);
  static bool IsNormalNode(FastVector2Int point, PuzzleBoard& board);
};
