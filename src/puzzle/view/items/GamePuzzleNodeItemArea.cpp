/*
 * Lets a bomb swell, then hides it and shows the explosion. PlayPrepareBoom() starts the swelling,
 * and RunAfterSwelling() delays what follows by AreaPopEffectDelay, so that taps, pops and dropped
 * bombs keep the same rhythm. The explosion is shown at the cell, not at the piece, because the
 * bomb's picture is hidden at that moment.
 */
#include "puzzle/view/items/GamePuzzleNodeItemArea.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Image.h"
#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {

void RunAfterSwelling(Callback<void()> action) {
  PuzzleViews::After(EliminateConfiguration::Instance()->AreaPopEffectDelay, std::move(action));
}

}  // namespace

void GamePuzzleNodeItemArea::Reset() {
  GamePuzzleNodeItemAnimated::Reset();
  if (SpineAniObj) SpineAniObj->SetActive(false);
}

// Plays the swelling animation. It ends in the idle pose, because a swap may be reversed, and then the bomb stays on
// the board.
void GamePuzzleNodeItemArea::PlayPrepareBoom() {
  if (!IsSpineNode) return;
  if (ImageForAni) ImageForAni->SetEnabled(false);
  if (SpineAniObj) SpineAniObj->SetActive(true);
  Looks::Play(_spineAni, "animation");
}

void GamePuzzleNodeItemArea::DoSwitchAnimationStart() { PlayPrepareBoom(); }

void GamePuzzleNodeItemArea::DoDoubleClick(Callback<void()> finishAction) {
  PlayPrepareBoom();
  RunAfterSwelling(finishAction);
}

void GamePuzzleNodeItemArea::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  // Read the cell now: when the explosion starts, the piece may have left it.
  PuzzleBlockInstance* block = NodeInstance->StayingBlock;
  PlayPrepareBoom();
  // No callback is passed on, because the timer below calls finishCallBack. Passing it here too
  // could end the pop twice.
  GamePuzzleNodeItem::DoPop(method, nullptr);
  // The bomb frees its cell together with the pieces that it blows away.
  FrameLogicTimer::Instance()->StartTimer(std::exchange(_startDropOutDelay, 0), finishCallBack);
  // The base DoPop() has already run with the old values of both delays; from here on they are 0.
  _dieDelay = 0;
  // Uses the same delay as the explosion below, so that the bomb vanishes when the explosion
  // appears.
  HideAfter(EliminateConfiguration::Instance()->AreaPopEffectDelay, _presentationObj);
  RunAfterSwelling([block] { ShowPopEffect(*block); });
}

void GamePuzzleNodeItemArea::ShowPopEffect(PuzzleBlockInstance& block) {
  Looks::Sound(WwiseAudioManager::EventType::BombExplosion);
  GamePuzzleEffect::PlayAreaEffect(block.SceneBlock->GetTransform());
}

void GamePuzzleNodeItemArea::ShowDroppedBomb(PuzzleBlockInstance& block) {
  auto bomb = PuzzleViews::SpawnAs<GamePuzzleNodeItemArea>("PuzzleNodeItemArea3");
  bomb->Object()->SetParent(block.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::NODE_LAYER), Keep::Local);
  bomb->GetTransform()->SetLocalPosition(block.SceneBlock->Centre);
  // Must come before PlayPrepareBoom(), because Reset() hides the object that shows the swelling.
  bomb->Reset();
  bomb->PlayPrepareBoom();
  // Nothing here gives the view a piece, so this callback returns it to the pool instead of
  // DoPop(). `block` is captured by reference and must outlive the delay.
  RunAfterSwelling([&block, bomb] {
    PuzzleViews::Despawn(bomb->Object());
    ShowPopEffect(block);
  });
}

void GamePuzzleNodeItemSuperGun::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  PuzzleBlockInstance* block = NodeInstance->StayingBlock;
  GamePuzzleNodeItemArea::DoPop(method, finishCallBack);
  // ShowPopEffect() is static, so the base class has scheduled its own version. This call adds the
  // super gun's version after the same delay.
  RunAfterSwelling([block] { ShowPopEffect(*block); });
}

void GamePuzzleNodeItemSuperGun::ShowPopEffect(PuzzleBlockInstance& block) {
  Looks::Sound(WwiseAudioManager::EventType::BombExplosion);
  GamePuzzleEffect::PlaySuperGunAreaEffect(block.SceneBlock->GetTransform());
}
