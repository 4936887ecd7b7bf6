/*
 * Shows jelly as a skeleton animation, with a separate set of animations if the owner is a cherry.
 * A hit first switches to the idle animation for the remaining life, then plays the sound and the
 * effect, and schedules a wobble. The game doesn't wait for the wobble: `popFinish` runs as soon
 * as it is scheduled.
 */
#include "puzzle/view/layers/GameStateJelly.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

bool GameStateJelly::HoldsCherry() const { return logicState && logicState->GetOwnerType() == NodeType::Cherry; }

std::string GameStateJelly::GetIdleAnimation(int index) const {
  // `index` starts at 0, but ForLife() takes a life: index 1 asks for life 2.
  return Looks::ForLife(HoldsCherry() ? IdleAniNameForCherry : IdleAniName, index + 1, *this);
}

std::string GameStateJelly::GetPopAnimation(int index) const {
  return Looks::ForLife(HoldsCherry() ? PopAniNameForCherry : PopAniName, index + 1, *this);
}

void GameStateJelly::Reset(int life) {
  GetTransform()->SetLocalScale({1, 1, 1});
  SetShowImage(life);
}

void GameStateJelly::SetShowImage(int life) {
  // A wobble that still waits from the previous hit was set up for an earlier life, and must not
  // replace the new animation.
  _wobble.Stop();
  if (!SkeletonAni) return;
  SkeletonAni->SetEnabled(life > 0);
  if (life > 0) Looks::Play(SkeletonAni, GetIdleAnimation(life - 1));
}

void GameStateJelly::Pop(int life, Callback<void()> popFinish) {
  SetShowImage(life);
  Looks::Sound(WwiseAudioManager::EventType::JellyPop);
  GamePuzzleEffect::PlayEffect(EFFECT_NAMES[std::clamp(life, 0, 3)], GameMain::Instance()->GetPopEffLayer("FX_Jelly"),
                               GetTransform()->Position(), 2, 1);
  DoAfterPop(life, std::move(popFinish));
}

void GameStateJelly::DoAfterPop(int life, Callback<void()> popFinish) {
  if (life > 0 && SkeletonAni) {
    auto wobble = [this, life] { Looks::Play(SkeletonAni, GetPopAnimation(life - 1)); };
    _wobble = Sequence().Pause(SpineDelayTime).Call(wobble).OwnedBy(Object());
  }
  popFinish();
  if (life < 1) OnDead();
}

void GameStateJelly::DoInfluenceAni(const InfluenceParam& influPara) {
  if (influPara.InfluType == InfluenceType::Click) Looks::Sound(WwiseAudioManager::EventType::JellyClick);
}
