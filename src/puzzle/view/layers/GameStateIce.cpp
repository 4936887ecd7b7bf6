/*
 * Shows ice as one sprite for each remaining life; a hit plays a sound and an effect, and calls
 * back without waiting for them.
 */
#include "puzzle/view/layers/GameStateIce.h"

#include "engine/ui/Image.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

void GameStateIce::Reset(int life) {
  GetTransform()->SetLocalScale({1, 1, 1});
  SetShowImage(life);
}

void GameStateIce::SetShowImage(int life) {
  if (image) image->SetSprite(Looks::ForLife(ShowImage, life, *this));
}

void GameStateIce::Pop(int life, Callback<void()> popFinish) {
  Looks::Sound(WwiseAudioManager::EventType::PopIce);
  // There is no sprite for a life of 0, so after the last hit the old one stays until OnDead().
  if (life > 0) SetShowImage(life);
  GamePuzzleEffect::PlayEffect(EFFECT_NAMES[life > 0], Object()->Parent(), GetTransform()->Position(), 5, 1);
  DoAfterPop(life, std::move(popFinish));
}

void GameStateIce::DoAfterPop(int life, Callback<void()> popFinish) {
  popFinish();
  if (life <= 0) OnDead();
}
