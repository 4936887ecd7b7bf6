#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// A blocker or collectible without a colour. It is never part of a match, and no other piece can replace it.
class PuzzleNodeBasic : public PuzzleNodeInstance {
 public:
  PuzzleNodeBasic(const NodeKey& key, PuzzleBlockInstance& block);

  bool CanMatch() const override;
  bool CanChangeKey() const override;
};
