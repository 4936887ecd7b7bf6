#include "puzzle/view/nodes/GamePuzzleNodeMusicBox.h"

#include "puzzle/model/nodes/PuzzleNodeInstance.h"

void GamePuzzleNodeMusicBox::Reset() {
  _timers.StopAll();
  GamePuzzleNode::Reset();
  UpdateImage(true);
  Looks::SetActive(IdleEffect, false);
}

void GamePuzzleNodeMusicBox::UpdateImage(bool bIdle) {
  if (!NodeInstance) return;
  int hitPoint = NodeInstance->HitPoint();
  Looks::PlayThenIdle(Anim, bIdle ? "" : Looks::NameFor(PopAniName, hitPoint + 1),
                      Looks::ForLife(IdleAniName, hitPoint, *this));
  if (hitPoint == 1) Looks::SetActive(IdleEffect, true);
}

void GamePuzzleNodeMusicBox::DoHurt(PuzzlePoppingMethod&) {
  UpdateImage(false);
  if (NodeInstance->HitPoint() == 2) Looks::Effect("FX_MusicBox_breaklock", *this, 1);
  PlaySound(NodeInstance->HitPoint());
}

void GamePuzzleNodeMusicBox::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  Looks::Play(Anim, Looks::NameFor(PopAniName, 1));
  PlaySound(0);
  Looks::SetActive(IdleEffect, false);
  _timers.After(this, PopDelay,
                [this, &popMethod, finishCallback] { GamePuzzleNode::DoPop(popMethod, finishCallback); });
}

void GamePuzzleNodeMusicBox::PlaySound(int hitPoint) {
  if (static_cast<size_t>(hitPoint) < SoundEffects.size()) Looks::Sound(SoundEffects[hitPoint]);
}
