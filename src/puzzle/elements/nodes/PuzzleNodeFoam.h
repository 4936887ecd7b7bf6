#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// A blocker that spreads. ActiveFoamNodeManager decides where it spreads.
class PuzzleNodeFoam : public PuzzleNodeInstance {
 public:
  PuzzleNodeFoam(const NodeKey& key, PuzzleBlockInstance& block);

  void InitWithoutAnim();
  /// Plays the animation of foam that has spread in direction `dir`.
  void PlayInitAnim(PuzzleDir dir);
};
