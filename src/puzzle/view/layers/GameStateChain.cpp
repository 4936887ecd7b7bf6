/*
 * Shows a chain with skeleton animations; Reset() stores the remaining life, so that a later
 * click, wind or hint plays the animation for that life.
 */
#include "puzzle/view/layers/GameStateChain.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

void GameStateChain::Reset(int life) {
  _hp = life;
  if (life < 1) return OnDead();
  Looks::Play(_skeletonAni, Looks::ForLife(_idleAniName, life, *this), true);
}

void GameStateChain::Pop(int life, Callback<void()>) {
  GamePuzzleEffect::PlayChainEffect(this, life);
  Looks::Sound(WwiseAudioManager::EventType::ChainPop);
  // Reset() already removes the view when no life is left, so the pop animation below is only for
  // a chain that survives the hit.
  Reset(life);
  if (life > 0) Looks::Play(_skeletonAni, Looks::NameFor(_popAniName, life));
}

void GameStateChain::DoInfluenceAni(const InfluenceParam& influPara) {
  bool touched = influPara.InfluType == InfluenceType::Click || influPara.InfluType == InfluenceType::Wind;
  if (touched) Looks::Sound(WwiseAudioManager::EventType::ClickChain);
  if (touched || influPara.InfluType == InfluenceType::Hint)
    Looks::Play(_skeletonAni, Looks::NameFor(_clickAniName, _hp));
}
