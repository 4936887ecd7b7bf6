#pragma once
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

/// The view of a plane that stands in its cell. It takes off when the pop calls back.
class GamePuzzleNodeItemCross : public GamePuzzleNodeItem {
 public:
  std::string ItemName() const override { return "ItemCross"; }
  float ShowAsMerge() override;
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;

  float PopDelay = -1;  // below 0: that of the elimination settings
};

class GamePuzzleNodeItemMergedLineCross : public GamePuzzleNodeItemCross {
 public:
  bool NeedSetRow() const override { return false; }
};

class GamePuzzleNodeItemMergedAreaCross : public GamePuzzleNodeItemCross {
 public:
  bool NeedSetRow() const override { return false; }
};

class GamePuzzleNodeItemMergedCrossCross : public GamePuzzleNodeItemCross {
 public:
  std::string ItemName() const override { return "ItemCrossCross"; }
  bool NeedSetRow() const override { return false; }
};
