#include "puzzle/view/nodes/GamePuzzleNodeHPSpine.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/view/Looks.h"

void GamePuzzleNodeHPSpine::Reset() {
  mLastHP = -1;
  GamePuzzleHPNode::Reset();
}

void GamePuzzleNodeHPSpine::SetHPScene() {
  if (std::exchange(mLastHP, HitPoint()) != HitPoint())
    Looks::Play(_skeletonAni, Looks::NameFor(IdleAniName, HitPoint()), true);
}

void GamePuzzleNodeHPSpine::OnHPDown() {
  GamePuzzleHPNode::OnHPDown();
  Looks::Play(_skeletonAni, Looks::NameFor(PopAniName, HitPoint()));
}

void GamePuzzleNodeHPSpine::DoInfluenceAni(const InfluenceParam& influPara) {
  if (influPara.InfluType != InfluenceType::Click && influPara.InfluType != InfluenceType::Wind) return;
  Looks::Sound(ClickEvent);
  Looks::Play(_skeletonAni, Looks::NameFor(ClickAniName, HitPoint()));
}
