#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

/// Two merged rainbow balls. They pop every cell of the region that is being played.
class PuzzleItemNodeAllAll : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeAllAll(const NodeKey& key, PuzzleBlockInstance& block);
  void TriggerItemPop() override;
};
