#pragma once
#include "puzzle/elements/spreading/Growth.h"

/// Lets the ice of a board spread after each turn in which no ice was removed.
class SpreadingIceManager : public Growth {
 public:
  void Init(const BlockList& blocks);
  /// Only counts the cells with spreading ice again.
  void ResetCurrentSpreadingIce(const BlockList& blocks);
  /// Must be called once in each turn. Returns true if the ice must spread now.
  bool UpdateInfo(const BlockList& blocks);
  PuzzleBlockInstance* ChooseExpandPos(const BlockList& blocks) const;
  static PuzzleBlockInstance* ChooseExpandPosForBlock(const BlockList& candidates);
  void ExpandSpreadingIce(PuzzleBlockInstance& target);
};
