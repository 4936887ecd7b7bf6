#pragma once
#include "puzzle/model/shapes/PopPattern.h"

class PuzzleBlockInstance;
class PuzzlePopGroup;

/// Creates the pop groups for a swap of two cells, from the pieces that are in these cells at the time of the call.
class PuzzlePopGroupFactory {
 public:
  /// Returns the pop groups for a normal swap, or an empty list. The caller has to check CanPop() of the groups.
  static std::vector<PuzzlePopGroup*> GetPopGroupForSwitchPair(PuzzleBlockInstance& src, PuzzleBlockInstance& dst);
  /// Returns the pop groups for a swap with the exchange glove, which doesn't activate special pieces.
  static std::vector<PuzzlePopGroup*> GetPopGroupForFreeSwitchPair(PuzzleBlockInstance& src, PuzzleBlockInstance& dst);
  /// Returns the blast of a bomb in this cell. Returns null for every pattern except Area.
  static PuzzlePopGroup* CreatPuzzlePopGroup(PopPattern pattern, PuzzleBlockInstance& block);
};
