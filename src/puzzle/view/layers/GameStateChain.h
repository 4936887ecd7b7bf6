#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of a chain.
class GameStateChain : public GamePuzzleState {
 public:
  void Reset(int life) override;
  /// Does not call back.
  void Pop(int life, Callback<void()> popFinish) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;

 private:
  // The first of each is for one life.
  AUTHORED std::vector<std::string> _idleAniName;
  AUTHORED std::vector<std::string> _clickAniName;
  AUTHORED std::vector<std::string> _popAniName;
  AUTHORED Ref<SkeletonImage> _skeletonAni;
  int _hp = -1;
};
