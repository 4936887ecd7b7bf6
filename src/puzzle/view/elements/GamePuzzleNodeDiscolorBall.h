#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of the ball that changes its colour.
class GamePuzzleNodeDiscolorBall : public GamePuzzleNode {
 public:
  void OnColorChange(NodeValue, NodeValue) {}  // TODO: the change, and the look for a match after it
};
