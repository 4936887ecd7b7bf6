/*
 * Lets a drop of paint fly to the middle of a piece and colours the piece there. Init() registers
 * the drop with the paint manager of the board, and OnDead() removes it from there before the base
 * class takes over.
 */
#include "puzzle/view/layers/GameStatePaintDrop.h"

#include "engine/files/text/Text.h"
#include "puzzle/elements/thrown/PaintDropManager.h"
#include "puzzle/elements/thrown/PuzzleStateSpray.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/Looks.h"

void GameStatePaintDrop::Reset(int life) {
  GameStateSprayDrop::Reset(life);
  Looks::SetActive(EffectPart, true);
}

void GameStatePaintDrop::Init(const PuzzleNodeInstance& node, Ref<Transform> launcher, NodeValue color) {
  if (!CanAttachElseRemove(node)) return;
  _registry = node.ParentBoard()->PaintManager().Get();
  _registry->AddFlyingDrop(this);
  _color = color;
  AttachTo(node, {});
  // Must come after AttachTo(), which would otherwise move the drop from the launcher to the
  // middle of the piece.
  Launch(launcher, LaunchScale, LaunchDelay);
}

void GameStatePaintDrop::UpdateWhenFlyDone() {
  Looks::SetActive(EffectPart, false);
  auto drop = logicState.As<PuzzleStatePaintDrop>();
  // Asks again with a new timer until the piece is idle. Reset() and Pop() end the waiting,
  // because they stop `_timers`.
  if (!drop->IsOwnerIdle()) return _timers.After(this, 0, {this, &GameStatePaintDrop::UpdateWhenFlyDone});
  PlayFinalPopEffect();
  drop->UpdateOwnerColor();
}

void GameStatePaintDrop::PlayFinalPopEffect() {
  Looks::Effect(POP_NAME + ToText(_color), *this, 5);
  Looks::Sound(WwiseAudioManager::EventType::WaterDropPop);
}

void GameStatePaintDrop::OnDead() {
  if (_registry) _registry->RemoveFlyingDrop(this);
  GameStateSprayDrop::OnDead();
}
