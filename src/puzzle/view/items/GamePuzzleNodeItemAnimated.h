#pragma once
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

/// A special piece that stirs in its cell, once it has grown out of its match.
class GamePuzzleNodeItemAnimated : public GamePuzzleNodeItem {
 public:
  void Reset() override;
  float ShowAsMerge() override;

 protected:
  void SetStirring(bool stirring);
};
