#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of foam.
class GamePuzzleNodeFoam : public GamePuzzleNode {
 public:
  // TODO: its tiles and its growing
  void InitWithoutAnim() {}
  void PlayInitAnim(PuzzleDir) {}
};
