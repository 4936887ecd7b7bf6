#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

/// Two merged rainbow balls. They pop every cell of the board's current region.
class PuzzleItemNodeAllAll : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeAllAll(const NodeKey& key, PuzzleBlockInstance& block);
  void TriggerItemPop() override;
};
