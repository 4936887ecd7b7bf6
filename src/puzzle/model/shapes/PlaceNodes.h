#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/shapes/MatchPatternManager.h"

class PuzzleBoard;

/// Finds cells for pieces of one colour, so that the player can complete a shape with one swap.
class PlaceNodes {
 public:
  /// Tries to place the pieces in these cells. Returns true if it has placed them.
  using Check = Callback<bool(const BlockList&)>;

  /// Returns the first cells that `check` accepts, or an empty list. The search starts with a random shape at a random
  /// cell.
  static BlockList GetPotentialPlace(const std::vector<MatchPattern>& patternList, const Check& check,
                                     PuzzleBoard& board);
  static BlockList GetPotentialPlaceIn(const MatchPattern& matchPattern, FastVector2Int patternOrigin,
                                       const Check& check, PuzzleBoard& board);
  /// True if a piece outside the pattern can be swapped into `matchToPoint`. Doesn't compare colours.
  static bool CanMatchFromPoint(FastVector2Int patternOrigin, const std::vector<FastVector2Int>& patternList,
                                FastVector2Int matchToPoint, FastVector2Int matchFromPoint, PuzzleBoard& board);
  static bool NotInPattern(const std::vector<FastVector2Int>& pattern, FastVector2Int cell,
                           FastVector2Int patternOrigin);
};
