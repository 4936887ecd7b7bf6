#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// The coloured piece. It looks for a match whenever it comes to rest, which is how cascades go on.
class PuzzleNodeNormal : public PuzzleNodeInstance {
 public:
  PuzzleNodeNormal(const NodeKey& key, PuzzleBlockInstance& block);

  bool IsNormalNode() const override;
  void CheckPop() override;

 private:
  void CheckPopLater();
  void CheckPopInternal();
};
