#pragma once
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"

/// A cherry. It pops by itself as soon as it stops in a cell without jelly.
class PuzzleNodeCherry : public PuzzleNodeBasic {
 public:
  PuzzleNodeCherry(const NodeKey& key, PuzzleBlockInstance& block);

  void CheckPop() override;

 private:
  void PopIfFree();
};

class PuzzleNodeEmptyCherry : public PuzzleNodeCherry {
 public:
  PuzzleNodeEmptyCherry(const NodeKey& key, PuzzleBlockInstance& block);
};
