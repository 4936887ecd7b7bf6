#pragma once
#include "puzzle/model/shapes/PotentialSwitch.h"

class PuzzleBoard;

/// Searches a board for possible moves. Moves are found by shape, in the order of MatchPatternManager, then by column,
/// then by row.
class PotentialPopGroup {
 public:
  static inline const std::array<FastVector2Int, 4> DirectionList{FastVector2Int(-1, 0), FastVector2Int(1, 0),
                                                                  FastVector2Int(0, -1), FastVector2Int(0, 1)};

  static std::optional<PotentialSwitch> GetPotentialSwitch(PuzzleBoard& board);
  /// Returns a swap of two special pieces. If there is none, returns the match with the best score. PlaneScorer
  /// calculates how useful it is to hit each cell. Never returns a move with only one special piece.
  static std::optional<PotentialSwitch> GetHighScoreSwitch(PuzzleBoard& board);
  /// Returns all possible moves. A swap that completes several shapes is returned once for each of them.
  static std::vector<PotentialSwitch> GetAllSwitch(PuzzleBoard& board);
  static std::optional<PotentialSwitch> GetItemSwitch(PuzzleBoard& board);
  static std::optional<PotentialSwitch> GetTwoItemSwitch(PuzzleBoard& board);

  /// Returns the move that completes the shape `pattern` with its origin at `patternOrigin`, or nothing.
  static std::optional<PotentialSwitch> Match(const std::vector<FastVector2Int>& pattern, FastVector2Int patternOrigin,
                                              PuzzleBoard& board);
  static bool TryMatchFromMove(const std::vector<FastVector2Int>& pattern, FastVector2Int matchToPoint,
                               FastVector2Int patternOrigin, FastVector2Int valuePoint, PuzzleBoard& board,
                               FastVector2Int& matchFrom);
  static bool NotInPattern(const std::vector<FastVector2Int>& pattern, FastVector2Int cell,
                           FastVector2Int patternOrigin);
  static int GetScore(PuzzleBoard& board, const PotentialSwitch& potentialSwitch);
};
