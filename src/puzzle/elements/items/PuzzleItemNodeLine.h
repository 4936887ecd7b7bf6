#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

/// A rocket. H1 clears its row, V1 clears its column.
class PuzzleItemNodeLine : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeLine(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey);
  void TriggerItemPop() override;
};

/// Two merged rockets. They clear the row and the column.
class PuzzleItemNodeMergeLineLine : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeMergeLineLine(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey);
  void TriggerItemPop() override;
};
