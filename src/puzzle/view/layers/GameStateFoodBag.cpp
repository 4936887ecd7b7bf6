/*
 * Covers a piece with a bag that is a child of the piece's view and copies its alpha in each late
 * frame. Init() pauses the idle effect of the piece. After the last hit, the bag tears, the idle
 * effect starts again, and the bag gets some more time to fall off before the base class removes
 * it.
 */
#include "puzzle/view/layers/GameStateFoodBag.h"

#include "engine/files/text/Text.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {
constexpr float TearTime = 0.25f;
constexpr float FallOffTime = 0.5f;
}  // namespace

void GameStateFoodBag::Init(PuzzleNodeInstance& node, Ref<Transform>) {
  _piece = &node;
  _ownerNode = node.SceneNode;
  if (!_ownerNode) {
    Log::Error("Attach to a null node ");
    return Pop(0, {});
  }
  OwnerTransform = _ownerNode->GetTransform();
  Object()->SetParent(_ownerNode->Object(), Keep::Local);
  GetTransform()->SetLocalPosition({});
  _ownerNode->PauseNodeIdleEffect(true);
  SetAlpha();
}

void GameStateFoodBag::Reset(int life) {
  GetTransform()->SetLocalScale({1, 1, 1});
  SetShowImage(life, "idle");
}

void GameStateFoodBag::SetShowImage(int life, const std::string& prefix) {
  // Pop() passes the remaining life plus 1. The last hit therefore asks for 1 and plays "bom1",
  // while a hit that leaves 2 lives asks for 3, which is limited to "bom2".
  Looks::Play(Anim, prefix + ToText(std::clamp(life, 1, 2)));
}

void GameStateFoodBag::OnLateFrame() { SetAlpha(); }

void GameStateFoodBag::SetAlpha() {
  if (Anim) Anim->SetAlpha(_ownerNode && _ownerNode->ImageForAni ? _ownerNode->ImageForAni->Alpha() : 1);
}

void GameStateFoodBag::Pop(int life, Callback<void()> popFinish) {
  SetShowImage(life + 1, "bom");
  PlayPopEffect(life);
  popFinish();
  if (life < 1) PuzzleViews::After(TearTime, {this, &GameStateFoodBag::FreePieceAndRemoveBag});
}

void GameStateFoodBag::PlayPopEffect(int life) {
  size_t hit = life > 0;
  GamePuzzleEffect::PlayEffect(POP_NAME[hit], GetTransform()->Position(), 5, 1);
  if (hit < PopSounds.size()) Looks::Sound(PopSounds[hit]);
}

void GameStateFoodBag::FreePieceAndRemoveBag() {
  if (_piece && _ownerNode && _ownerNode->NodeInstance == _piece) _ownerNode->PlayNodeIdleEffect(true);
  tweens::StopOf(Object());
  OnDead();
}

void GameStateFoodBag::OnDead() {
  PuzzleViews::After(FallOffTime, [view = Ref(this)] {
    // The qualified call goes straight to the base class. A virtual call would come back to this
    // method and start the wait again, without end.
    if (view) view->GamePuzzleState::OnDead();
  });
}
