#pragma once
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

/// The view of a special piece with an idle animation. If a match has just created the piece, it first grows to its
/// full size.
class GamePuzzleNodeItemAnimated : public GamePuzzleNodeItem {
 public:
  void Reset() override;
  float ShowAsMerge() override;

 protected:
  void SetAnimatorEnabled(bool isEnabled);
};
