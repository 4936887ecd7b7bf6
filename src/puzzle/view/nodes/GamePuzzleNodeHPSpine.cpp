#include "puzzle/view/nodes/GamePuzzleNodeHPSpine.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/view/Looks.h"

void GamePuzzleNodeHPSpine::Reset() {
  mLastHP = -1;
  GamePuzzleHPNode::Reset();
}

void GamePuzzleNodeHPSpine::SetHPScene() {
  if (std::exchange(mLastHP, HitPoint()) != HitPoint())
    looks::Play(_skeletonAni, looks::NameFor(IdleAniName, HitPoint()), true);
}

void GamePuzzleNodeHPSpine::OnHPDown() {
  GamePuzzleHPNode::OnHPDown();
  looks::Play(_skeletonAni, looks::NameFor(PopAniName, HitPoint()));
}

void GamePuzzleNodeHPSpine::DoInfluenceAni(const InfluenceParam& influPara) {
  if (influPara.InfluType != InfluenceType::Click && influPara.InfluType != InfluenceType::Wind) return;
  looks::Sound(ClickEvent);
  looks::Play(_skeletonAni, looks::NameFor(ClickAniName, HitPoint()));
}
