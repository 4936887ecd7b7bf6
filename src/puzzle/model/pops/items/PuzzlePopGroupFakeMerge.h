#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Creates a special piece after the pop of a rainbow ball. This is needed if the swap with the rainbow ball also
/// completed a shape. The pieces of the shape then pop together with all others of their colour, so no normal match
/// creates the special piece.
class PuzzlePopGroupFakeMerge : public PuzzlePopGroup {
 public:
  PuzzlePopGroupFakeMerge(PuzzleBlockInstance& triggerBlock, const BlockList& blocks, NodeType itemType);
  PuzzlePopGroupType GroupType() const override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;
};
