#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

/// No level makes one; scripts may.
class PuzzleItemNodeSuperGun : public PuzzleItemNodeInstance {
 public:
  static constexpr int LineCount = 4;

  PuzzleItemNodeSuperGun(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey, PopPattern pattern);
  void TriggerSuperItem(NodeType otherType);
};
