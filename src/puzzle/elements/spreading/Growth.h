#pragma once
#include "puzzle/model/board/BlockListHelper.h"

/// What foam and spreading ice have in common: they compare their cells from one turn to the next.
class Growth : public Tracked {
 protected:
  /// Its cells in the current region. Without any it does not grow until this is called again.
  void Watch(const BlockList& blocks, const BlockListHelper::BlockFilter& isOwn);
  /// How many more cells it has than at the last count. One that a plane is bound for is as good as gone, unless it is
  /// shielded.
  int Recount(const BlockList& blocks, const BlockListHelper::BlockFilter& isOwn,
              const BlockListHelper::BlockFilter& isShielded);
  /// By the level's seeded generator; none of none.
  static PuzzleBlockInstance* AnyOf(const BlockList& candidates);

  bool _watching = false;
  int _cellCount = 0;
};
