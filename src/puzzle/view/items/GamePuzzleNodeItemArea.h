#pragma once
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

class PuzzleBlockInstance;

/// The view of a bomb.
class GamePuzzleNodeItemArea : public GamePuzzleNodeItem {
 public:
  std::string ItemName() const override { return "ItemArea"; }
  float ShowAsMerge() override;
  void DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) override;
  void DoDoubleClick(Callback<void()> finishAction) override;
  static void ShowPopEffect(PuzzleBlockInstance& block);
};
