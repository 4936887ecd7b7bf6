#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// A blocker or collectible without a colour: it is in no match, and no other piece takes its place.
class PuzzleNodeBasic : public PuzzleNodeInstance {
 public:
  PuzzleNodeBasic(const NodeKey& key, PuzzleBlockInstance& block);

  bool CanMatch() const override;
  bool CanChangeKey() const override;
};
