#include "puzzle/view/items/GamePuzzleNodeItemAnimated.h"

#include "engine/motion/Animator.h"

void GamePuzzleNodeItemAnimated::Reset() {
  GamePuzzleNodeItem::Reset();
  SetStirring(true);
}

float GamePuzzleNodeItemAnimated::ShowAsMerge() {
  float seconds = GamePuzzleNodeItem::ShowAsMerge() + 0.1f;
  SetStirring(false);
  if (_presentationObj) WhileOnThisPiece(seconds, [this] { SetStirring(true); });
  return seconds;
}

void GamePuzzleNodeItemAnimated::SetStirring(bool stirring) {
  if (Ref<Animator> animator = Object()->GetBelow<Animator>()) animator->SetEnabled(stirring);
}
