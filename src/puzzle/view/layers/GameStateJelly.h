#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of a jelly cage.
class GameStateJelly : public GamePuzzleState {
 public:
  void Pop(int life, Callback<void()> popFinish) override;
};
