/*
 * Keeps the idle animation off while a piece created by a match grows, and turns it on again 0.1
 * seconds after the growth. Reset() also turns it on for reused views.
 */
#include "puzzle/view/items/GamePuzzleNodeItemAnimated.h"

#include "engine/motion/Animator.h"

void GamePuzzleNodeItemAnimated::Reset() {
  GamePuzzleNodeItem::Reset();
  SetAnimatorEnabled(true);
}

float GamePuzzleNodeItemAnimated::ShowAsMerge() {
  float seconds = GamePuzzleNodeItem::ShowAsMerge() + 0.1f;
  SetAnimatorEnabled(false);
  if (_presentationObj) RunAfterIfSamePiece(seconds, [this] { SetAnimatorEnabled(true); });
  return seconds;
}

void GamePuzzleNodeItemAnimated::SetAnimatorEnabled(bool isEnabled) {
  if (Ref<Animator> animator = Object()->FindInTree<Animator>()) animator->SetEnabled(isEnabled);
}
