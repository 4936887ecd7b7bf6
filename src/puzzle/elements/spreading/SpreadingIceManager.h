#pragma once
#include "puzzle/elements/spreading/Growth.h"

/// Lets a board's ice grow after a turn that spared it.
class SpreadingIceManager : public Growth {
 public:
  void Init(const BlockList& blocks);
  void ResetCurrentSpreadingIce(const BlockList& blocks);
  /// Once a turn: whether it is due to grow.
  bool UpdateInfo(const BlockList& blocks);
  PuzzleBlockInstance* ChooseExpandPos(const BlockList& blocks) const;
  static PuzzleBlockInstance* ChooseExpandPosForBlock(const BlockList& candidates);
  void ExpandSpreadingIce(PuzzleBlockInstance& block);
};
