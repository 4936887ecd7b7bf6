#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

/// Two colour-all pieces: every cell of the board.
class PuzzleItemNodeAllAll : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeAllAll(const NodeKey& key, PuzzleBlockInstance& block);
  void TriggerItemPop() override;
};
