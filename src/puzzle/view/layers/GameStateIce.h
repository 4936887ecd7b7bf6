#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of ice.
class GameStateIce : public GamePuzzleState {
 public:
  static inline const std::vector<std::string> EFFECT_NAMES = {"FX_Ice_Animation_02",
                                                               "FX_Ice_Animation_01"};  // 0: last hit, 1: earlier hits

  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  void SetShowImage(int life);
  /// Calls back, and removes the view if `life` is 0.
  void DoAfterPop(int life, Callback<void()> popFinish);

  std::vector<Asset<Sprite>> ShowImage;  // indexed by life - 1
};
