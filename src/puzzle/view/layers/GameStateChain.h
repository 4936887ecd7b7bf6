#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of a chain.
class GameStateChain : public GamePuzzleState {
 public:
  void Pop(int life, Callback<void()> popFinish) override;
};
