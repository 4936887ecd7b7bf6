#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

class PuzzlePopGroup;

/// A piece that launches planes when its own pop is over.
class PuzzleItemNodeWithCross : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeWithCross(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey, PopPattern pattern);

  void OnSceneNodePoped() override;
  int GetBasePlaneCount() const;
  int GetPlaneCount() const;
  /// What the plane of this index takes along: the rocket or the bomb that was merged in.
  std::vector<PuzzlePopGroup*> SetCarryPopGroup(int index, PuzzleBlockInstance& targetBlock,
                                                const PuzzlePoppingMethod& originPopMethod);
  static bool IsVerticle(const NodeList& sourceNodes);

 private:
  void Launch(int index, PuzzleBlockInstance& target);
};
