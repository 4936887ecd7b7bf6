#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a colour rocket.
class GamePuzzleNodeColorRocket : public GamePuzzleNode {
 public:
  void RefreshColors() {}  // TODO: its slots
};
