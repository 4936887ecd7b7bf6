/*
 * Gives layer views default reactions that do nothing, so that a subclass overrides only what it
 * shows. Only OnDead() acts here.
 */
#include "puzzle/view/layers/GamePuzzleState.h"

#include "puzzle/view/PuzzleViews.h"

void GamePuzzleState::Reset(int) {}

void GamePuzzleState::OnDead() { PuzzleViews::Despawn(Object()); }

void GamePuzzleState::Pop(int, Callback<void()>) {}

void GamePuzzleState::DoInfluenceAni(const InfluenceParam&) {}

void GamePuzzleState::SetSortLayer(int) {}

void GamePuzzleState::BeginDrop() {}

void GamePuzzleState::DoFadeIn(float) {}

void GamePuzzleState::PlayCannotSwitchBounceAnimation(PuzzleDir) {}
