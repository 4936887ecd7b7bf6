#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// The coloured piece. It looks for a match whenever it comes to rest, which is how cascades go on.
class PuzzleNodeNormal : public PuzzleNodeInstance {
 public:
  PuzzleNodeNormal(const NodeKey& key, PuzzleBlockInstance& block);

  bool IsNormalNode() const override;
  /// Only after the look: a level must not be lost while a match is still to be found.
  bool IsBlockIdle() const override;
  void CheckPop() override;

 protected:
  bool _looksForMatch = false;  // from the moment that one is possible

 private:
  void CheckPopLater();
  void CheckPopInternal();
};
