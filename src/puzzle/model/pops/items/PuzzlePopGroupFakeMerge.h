#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Makes the special piece that the partner of a colour-all piece earned by its shape. The shape itself has gone with
/// its colour by then.
class PuzzlePopGroupFakeMerge : public PuzzlePopGroup {
 public:
  PuzzlePopGroupFakeMerge(PuzzleBlockInstance& triggerBlock, const BlockList& blocks, NodeType itemType);
  PuzzlePopGroupType GroupType() const override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;
};
