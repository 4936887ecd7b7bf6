#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a cracker.
class GamePuzzleNodeCracker : public GamePuzzleNode {
 public:
  PROPERTY float StepDelayC() const { return 0.1f; }  // TODO: from the timings of its hit points
  void AddCrackerLine(Ref<SceneObject>) {}            // TODO: gives the line back when it pops
};
