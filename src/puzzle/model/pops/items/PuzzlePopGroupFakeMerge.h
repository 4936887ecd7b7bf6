#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// The swap of a rainbow ball can also complete a shape that creates a special piece. But the rainbow ball pops the
/// pieces of the shape together with all others of their colour, so there is no normal match. This group creates the
/// special piece after the pop of the rainbow ball.
class PuzzlePopGroupFakeMerge : public PuzzlePopGroup {
 public:
  PuzzlePopGroupFakeMerge(PuzzleBlockInstance& triggerBlock, const BlockList& blocks, NodeType itemType);
  PuzzlePopGroupType GroupType() const override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;
};
