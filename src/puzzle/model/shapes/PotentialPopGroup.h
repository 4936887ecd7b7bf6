#pragma once
#include "puzzle/model/shapes/PotentialSwitch.h"

class PuzzleBoard;

/// Searches a board for moves: shape by shape in the catalogue's order, then by column, then by row.
class PotentialPopGroup {
 public:
  static inline const std::array<FastVector2Int, 4> DirectionList{FastVector2Int(-1, 0), FastVector2Int(1, 0),
                                                                  FastVector2Int(0, -1), FastVector2Int(0, 1)};

  static std::optional<PotentialSwitch> GetPotentialSwitch(PuzzleBoard& board);
  /// Two special pieces, or else the match that a plane would like best; never a single special piece.
  static std::optional<PotentialSwitch> GetHighScoreSwitch(PuzzleBoard& board);
  /// A swap comes once for each shape that it completes.
  static std::vector<PotentialSwitch> GetAllSwitch(PuzzleBoard& board);
  static std::optional<PotentialSwitch> GetItemSwitch(PuzzleBoard& board);
  static std::optional<PotentialSwitch> GetTwoItemSwitch(PuzzleBoard& board);

  /// The move that completes the shape with its origin at matchPoint.
  static std::optional<PotentialSwitch> Match(const std::vector<FastVector2Int>& pattern, FastVector2Int matchPoint,
                                              PuzzleBoard& board);
  static bool TryMatchFromMove(const std::vector<FastVector2Int>& pattern, FastVector2Int matchToPoint,
                               FastVector2Int matchPoint, FastVector2Int valuePoint, PuzzleBoard& board,
                               FastVector2Int& matchFrom);
  static bool NotInPattern(const std::vector<FastVector2Int>& pattern, FastVector2Int fromPoint,
                           FastVector2Int matchPoint);
  static int GetScore(PuzzleBoard& board, const PotentialSwitch& potentialSwitch);
};
