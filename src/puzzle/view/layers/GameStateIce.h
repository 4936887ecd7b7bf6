#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of ice.
class GameStateIce : public GamePuzzleState {
 public:
  void Pop(int life, Callback<void()> popFinish) override;
};
