#pragma once
#include "puzzle/view/nodes/GamePuzzleHPNode.h"

namespace engine {
class SkeletonImage;
}

/// The view of a piece with hit points that is drawn with a skeleton. The idle animation doesn't restart after another
/// animation, so all other animations must end in the idle pose.
class GamePuzzleNodeHPSpine : public GamePuzzleHPNode {
 public:
  void Reset() override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void SetHPScene() override;
  void OnHPDown() override;

  Ref<SceneObject> ShowObj;
  // Names of the animations, indexed by hit points - 1.
  std::vector<std::string> IdleAniName;
  std::vector<std::string> PopAniName;
  std::vector<std::string> ClickAniName;

 protected:
  AUTHORED Ref<SkeletonImage> _skeletonAni;
  int mLastHP = -1;  // the hit points for which the idle animation was started
};
