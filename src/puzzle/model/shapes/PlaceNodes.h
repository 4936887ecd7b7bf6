#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/shapes/MatchPatternManager.h"

class PuzzleBoard;

/// Finds cells in which pieces of one colour would be one swap away from a shape.
class PlaceNodes {
 public:
  /// Lays the pieces out itself, and answers whether it takes the place.
  using Check = Callback<bool(const BlockList&)>;

  /// The first place that the check takes, searching from a drawn start; empty when it takes none.
  static BlockList GetPotentialPlace(const std::vector<MatchPattern>& patternList, const Check& check,
                                     PuzzleBoard& board);
  static BlockList GetPotentialPlaceIn(const MatchPattern& matchPattern, FastVector2Int matchPoint, const Check& check,
                                       PuzzleBoard& board);
  static bool CanMatchFromPoint(FastVector2Int matchPoint, const std::vector<FastVector2Int>& patternList,
                                FastVector2Int matchToPoint, FastVector2Int matchFromPoint, PuzzleBoard& board);
  static bool NotInPattern(const std::vector<FastVector2Int>& pattern, FastVector2Int fromPoint,
                           FastVector2Int matchPoint);
};
