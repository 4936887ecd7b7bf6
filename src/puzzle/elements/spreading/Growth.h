#pragma once
#include "puzzle/model/board/BlockListHelper.h"

/// Base class of the managers for foam and spreading ice. It counts their cells in each turn, to find out whether some
/// were removed.
class Growth : public Tracked {
 protected:
  /// Counts the cells with foam or ice in the region that is being played. If there are none, nothing spreads until the
  /// next call.
  void InitCellCount(const BlockList& blocks, const BlockListHelper::BlockFilter& isOwn);
  /// Counts the cells again, and returns the difference from the last count. A cell to which a plane is flying counts
  /// as removed, unless `isShielded` returns true for it.
  int RecountAndGetChange(const BlockList& blocks, const BlockListHelper::BlockFilter& isOwn,
                          const BlockListHelper::BlockFilter& isShielded);
  /// Returns a random cell, or null if the list is empty. Uses the level's seeded generator.
  static PuzzleBlockInstance* RandomOf(const BlockList& candidates);

  bool _canSpread = false;
  int _cellCount = 0;
};
