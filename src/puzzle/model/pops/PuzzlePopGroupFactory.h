#pragma once
#include "puzzle/model/shapes/PopPattern.h"

class PuzzleBlockInstance;
class PuzzlePopGroup;

/// Turns a swap into pop groups, by the pieces that stand in its two cells now.
class PuzzlePopGroupFactory {
 public:
  /// Empty when the pair can make none.
  static std::vector<PuzzlePopGroup*> GetPopGroupForSwitchPair(PuzzleBlockInstance& src, PuzzleBlockInstance& dst);
  /// For the glove, which sets off no special piece.
  static std::vector<PuzzlePopGroup*> GetPopGroupForFreeSwitchPair(PuzzleBlockInstance& src, PuzzleBlockInstance& dst);
  /// A bomb's blast at the cell; none for any other pattern.
  static PuzzlePopGroup* CreatPuzzlePopGroup(PopPattern pattern, PuzzleBlockInstance& block);
};
