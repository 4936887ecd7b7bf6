#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

/// A rocket: H1 clears its row, V1 its column.
class PuzzleItemNodeLine : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeLine(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey);
  void TriggerItemPop() override;
};

/// Two rockets: row and column.
class PuzzleItemNodeMergeLineLine : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeMergeLineLine(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey);
  void TriggerItemPop() override;
};
