#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

/// The super gun, a special piece that looks like a water gun. Levels don't contain it, but scripts can create it.
class PuzzleItemNodeSuperGun : public PuzzleItemNodeInstance {
 public:
  static constexpr int LineCount = 4;

  PuzzleItemNodeSuperGun(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey, PopPattern pattern);
  /// Only removes the view. Ignores `otherType`.
  void TriggerSuperItem(NodeType otherType);
};
