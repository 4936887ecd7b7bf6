#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of ice.
class GameStateIce : public GamePuzzleState {
 public:
  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  void SetShowImage(int life);
  void DoAfterPop(int life, Callback<void()> popFinish);

  std::vector<Asset<Sprite>> ShowImage;  // the first for one life
};
