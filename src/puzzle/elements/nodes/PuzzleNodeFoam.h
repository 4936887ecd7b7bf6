#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// The blocker that spreads; the board's foam manager says where.
class PuzzleNodeFoam : public PuzzleNodeInstance {
 public:
  PuzzleNodeFoam(const NodeKey& key, PuzzleBlockInstance& block);

  void InitWithoutAnim();
  /// It has grown in that direction.
  void PlayInitAnim(PuzzleDir dir);
};
