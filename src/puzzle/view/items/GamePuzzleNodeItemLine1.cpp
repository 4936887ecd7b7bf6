/*
 * Shows a rocket with one of two pictures and controls its fade-in. BeginDrop() makes the rocket
 * invisible and holds it so, DoFadeIn() releases it, and OnFrame() then raises the alpha until it
 * reaches 1. Reset() skips the fade and shows the rocket at once.
 */
#include "puzzle/view/items/GamePuzzleNodeItemLine1.h"

#include "engine/ui/Canvas.h"
#include "framework/timers/FrameLogicTimer.h"
#include "framework/timers/PuzzleTimer.h"
#include "puzzle/elements/settings/PowerConfiguration.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

void GamePuzzleNodeItemLine1::Reset() {
  GamePuzzleNodeItem::Reset();
  UpdateImage();
  _isInGenerator = false;
  SetAlpha(1);
}

void GamePuzzleNodeItemLine1::UpdateImage() {
  // Reads the type only now, so this must run again if the type changes. Types other than H1 get
  // V.
  if (H) H->SetActive(NodeInstance->Type == NodeType::H1);
  if (V) V->SetActive(NodeInstance->Type != NodeType::H1);
}

void GamePuzzleNodeItemLine1::SetAlpha(float alpha) {
  if (_CanvasGroup) _CanvasGroup->SetAlpha(std::min(alpha, 1.f));
}

void GamePuzzleNodeItemLine1::BeginDrop(float velocity) {
  DroppingVelocity = velocity;
  _isInGenerator = true;
  SetAlpha(0);
}

void GamePuzzleNodeItemLine1::DoFadeIn(float) {
  _isInGenerator = false;
  SetAlpha(0);
}

void GamePuzzleNodeItemLine1::OnFrame() {
  if (_isInGenerator || !_CanvasGroup || _CanvasGroup->Alpha() >= 1) return;
  // The fade is linear: with a fade-in time of 0.5 seconds, a frame of 0.1 seconds adds 0.2.
  // SetAlpha() cuts off what the last step adds beyond 1.
  SetAlpha(_CanvasGroup->Alpha() + PuzzleTimer::deltaTime() / PowerConfiguration::Instance()->BoostEntryFadeInTime);
}

void GamePuzzleNodeItemLine1::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  GamePuzzleEffect::PlayLineLightEffect(this);
  GamePuzzleEffect::MoveAboveBoard(Object(), "LineEff");
  for (Ref<SceneObject> look : {H, V})
    if (look) look->SetActive(false);
  GamePuzzleNodeItem::DoPop(method, nullptr);
  FrameLogicTimer::Instance()->StartTimer(_startDropOutDelay, finishCallBack);
}
