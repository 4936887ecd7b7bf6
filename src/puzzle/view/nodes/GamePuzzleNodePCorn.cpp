#include "puzzle/view/nodes/GamePuzzleNodePCorn.h"

#include "engine/files/text/Text.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

using Heard = WwiseAudioManager::EventType;

// ---- The popcorn box.

void GamePuzzleNodePCornBox::Reset() {
  _timers.StopAll();
  GamePuzzleNode::Reset();
  UpdateImage(true);
  SetIdleEffect(0);
}

void GamePuzzleNodePCornBox::UpdateImage(bool bIdle) {
  if (!NodeInstance) return;
  int hitPoint = NodeInstance->HitPoint();
  Looks::PlayThenIdle(Anim, bIdle ? "" : Looks::NameFor(PopAniName, hitPoint + 1),
                      Looks::ForLife(IdleAniName, hitPoint, *this));
  SetIdleEffect(hitPoint);
}

void GamePuzzleNodePCornBox::SetIdleEffect(int hp) {
  Looks::SetActive(IdleEffect1, hp == 2);
  Looks::SetActive(IdleEffect2, hp == 1);
}

void GamePuzzleNodePCornBox::DoHurt(PuzzlePoppingMethod&) {
  UpdateImage(false);
  Looks::Sound(Heard::PCornBoxHurt);
}

void GamePuzzleNodePCornBox::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  SetIdleEffect(0);
  Looks::Effect("FX_popcornBomb", *this, 1);
  Looks::Sound(Heard::PCornBoxPop);
  Looks::Play(Anim, Looks::NameFor(PopAniName, 1));
  _timers.After(this, Looks::AnimationSeconds("PCornBox", "pop"),
                [this, &popMethod, finishCallback] { GamePuzzleNode::DoPop(popMethod, finishCallback); });
}

// ---- The popcorn bar.

void GamePuzzleNodePCornBar::Reset() {
  _timers.StopAll();
  GamePuzzleNode::Reset();
}

void GamePuzzleNodePCornBar::SetDirection(PuzzleDir dir) {
  _dir = dir;
  _anim = dir == PuzzleDir::Up ? VertAnim : HoriAnim;
  if (!_anim) return;
  for (Ref<SkeletonImage> either : {VertAnim, HoriAnim}) either->Object()->SetActive(either == _anim);
  _anim->Play("fly", false);
}

void GamePuzzleNodePCornBar::StopFlying() { Looks::PlayThenIdle(_anim, "land", Looks::NameFor(IdleAniName, 2)); }

std::string GamePuzzleNodePCornBar::GetEffect(int index) const {
  return Format("FX_popcornbox_{0}_0{1}", _dir == PuzzleDir::Up ? "v" : "h", 2 - index);
}

void GamePuzzleNodePCornBar::UpdateImage(bool bIdle) {
  if (!NodeInstance) return;
  int hitPoint = NodeInstance->HitPoint();
  Looks::PlayThenIdle(_anim, bIdle ? "" : Looks::NameFor(PopAniName, hitPoint + 1),
                      Looks::NameFor(IdleAniName, hitPoint));
  if (!bIdle) Looks::Effect(GetEffect(hitPoint), *this, 1);
}

void GamePuzzleNodePCornBar::DoHurt(PuzzlePoppingMethod&) {
  UpdateImage(false);
  Looks::Sound(Heard::PCornBarHurt);
}

void GamePuzzleNodePCornBar::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  Looks::Play(_anim, Looks::NameFor(PopAniName, 1));
  Looks::Effect(GetEffect(0), *this, 1);
  Looks::Sound(Heard::PCornBarPop);
  _timers.After(this, Looks::AnimationSeconds("PCornBar", "pop"),
                [this, &popMethod, finishCallback] { GamePuzzleNode::DoPop(popMethod, finishCallback); });
}

// ---- The single piece of popcorn.

void GamePuzzleNodePCornPiece::Reset() {
  GamePuzzleNode::Reset();
  Looks::PlayThenIdle(Anim, "land", "idle");
}

void GamePuzzleNodePCornPiece::StartToFly() { Looks::Play(Anim, "fly"); }

void GamePuzzleNodePCornPiece::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  Looks::Effect("FX_popcorn", *this, 1);
  Looks::Sound(Heard::PopCornPop);
  GamePuzzleNode::DoPop(popMethod, std::move(finishCallback));
}
