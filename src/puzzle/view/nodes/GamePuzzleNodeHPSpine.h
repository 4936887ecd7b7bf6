#pragma once
#include "puzzle/view/nodes/GamePuzzleHPNode.h"

namespace engine {
class SkeletonImage;
}

/// A piece with hit points that a skeleton shows. Nothing starts the idle animation again, so the others end in its
/// pose.
class GamePuzzleNodeHPSpine : public GamePuzzleHPNode {
 public:
  void Reset() override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;
  void SetHPScene() override;
  void OnHPDown() override;

  Ref<SceneObject> ShowObj;
  // The first of each is for one hit point.
  std::vector<std::string> IdleAniName;
  std::vector<std::string> PopAniName;
  std::vector<std::string> ClickAniName;

 protected:
  AUTHORED Ref<SkeletonImage> _skeletonAni;
  int mLastHP = -1;  // those that the idle animation is for
};
