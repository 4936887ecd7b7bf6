#include "puzzle/view/layers/GameStateChain.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

void GameStateChain::Reset(int life) {
  _hp = life;
  if (life < 1) return OnDead();
  looks::Play(_skeletonAni, looks::ForLife(_idleAniName, life, *this), true);
}

void GameStateChain::Pop(int life, Callback<void()>) {
  GamePuzzleEffect::PlayChainEffect(this, life);
  looks::Sound(WwiseAudioManager::EventType::ChainPop);
  Reset(life);
  if (life > 0) looks::Play(_skeletonAni, looks::NameFor(_popAniName, life));
}

void GameStateChain::DoInfluenceAni(const InfluenceParam& influPara) {
  bool touched = influPara.InfluType == InfluenceType::Click || influPara.InfluType == InfluenceType::Wind;
  if (touched) looks::Sound(WwiseAudioManager::EventType::ClickChain);
  if (touched || influPara.InfluType == InfluenceType::Hint)
    looks::Play(_skeletonAni, looks::NameFor(_clickAniName, _hp));
}
