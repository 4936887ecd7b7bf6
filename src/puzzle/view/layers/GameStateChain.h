#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of a chain.
class GameStateChain : public GamePuzzleState {
 public:
  void Reset(int life) override;
  /// Never calls `popFinish`.
  void Pop(int life, Callback<void()> popFinish) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;

 private:
  // Names of the animations, indexed by life - 1.
  AUTHORED std::vector<std::string> _idleAniName;
  AUTHORED std::vector<std::string> _clickAniName;
  AUTHORED std::vector<std::string> _popAniName;
  AUTHORED Ref<SkeletonImage> _skeletonAni;
  int _hp = -1;
};
