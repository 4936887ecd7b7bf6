#pragma once
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

/// The view of a rocket.
class GamePuzzleNodeItemLine1 : public GamePuzzleNodeItem {
 public:
  std::string ItemName() const override { return "ItemLine"; }
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
};
