#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of a cell's walls. In place of a life it is told which of them stand.
class GameStateBrick : public GamePuzzleState {
 public:
  void Pop(int walls, Callback<void()> popFinish) override;
  void OnDead() override;
};
