#pragma once
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

class PuzzlePopGroup;

/// A plane, or a plane merged with another special piece. The planes start after the piece's own pop.
class PuzzleItemNodeWithCross : public PuzzleItemNodeInstance {
 public:
  PuzzleItemNodeWithCross(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey, PopPattern pattern);

  void OnSceneNodePoped() override;
  /// Returns 3 for two merged planes, otherwise 1.
  int GetBasePlaneCount() const;
  int GetPlaneCount() const;
  /// Returns the pop groups that the plane with this index carries to its target. The first plane carries the rocket or
  /// bomb that was merged with it; the other planes carry nothing.
  std::vector<PuzzlePopGroup*> SetCarryPopGroup(int index, PuzzleBlockInstance& targetBlock,
                                                const PuzzlePoppingMethod& originPopMethod);
  static bool IsVerticle(const NodeList& sourceNodes);

 private:
  void Launch(int index, PuzzleBlockInstance& target);
};
