#include "puzzle/view/layers/GameStateWaterDrop.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/layers/PuzzleShadowHelper.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {
constexpr float LaunchScale = 0.1f;
constexpr float CellDropLeavingScale = 0.7f;
}  // namespace

// Water drops start slower than other drops, and accelerate.
GameStateWaterDropBase::GameStateWaterDropBase() {
  FlyLineSpeed = 50;
  SpeedAcc = 20;
}

void GameStateWaterDropBase::Reset(int life) {
  GameStateFlyingDrop::Reset(life);
  PuzzleShadowHelper::ResetPuzzleLayer(Object());
  _bStay = false;
  SetShowImage(life);
}

void GameStateWaterDropBase::SetShowImage(int life) {
  if (!image) return;
  image->SetSprite(Looks::ForLife(ShowImage, life, *this));
  image->SetAlpha(1);
}

void GameStateWaterDropBase::BeginDrop() {
  if (image) image->SetAlpha(0);
}

void GameStateWaterDropBase::DoFadeIn(float duration) {
  if (image) tweens::FadeTo(image, 1, duration);
}

void GameStateWaterDropBase::LaunchFrom(const PuzzleBoard& board, Ref<Transform> launcher) {
  _layer = board.BoardView->GetGridLayer(GamePuzzleBoard::NODE_UPPER_LAYER);
  Launch(launcher, LaunchScale, LaunchDelay);
}

void GameStateWaterDropBase::StartCurve(Callback<void()> done) {
  _dropPosition = LandingPosition();
  GamePuzzleEffect::PlayWaterDropFlyAnimation(_layer->GetTransform()->PointToWorld(_dropPosition), GetTransform(),
                                              std::move(done));
}

bool GameStateWaterDropBase::TryAttachAfterCurve() {
  if (!_layer) return false;
  Object()->SetParent(_layer, Keep::Local);
  PuzzleShadowHelper::ResetPuzzleLayer(Object());
  return true;
}

void GameStateWaterDropBase::UpdateWhenFlyDone() { _bStay = true; }

void GameStateWaterDropBase::Pop(int life, Callback<void()> popFinish) {
  if (life >= 1) return SetShowImage(life);
  if (_bStay) PlayFinalPopEffect();
  Vector3 icon;
  if (!_bStay || !popFinish || !GameMain::Instance()->GetTargetPosition(Target(), icon))
    return GameStateFlyingDrop::Pop(life, std::move(popFinish));

  if (Target() == GameTargetType::WaterDrop2)
    GetTransform()->SetLocalScale(GetTransform()->LocalScale() * CellDropLeavingScale);
  Object()->SetParent(GameMain::Instance()->GetPopEffLayer("Collect"), Keep::World);
  if (image) GamePuzzleEffect::PlayNodeDropOutAnimation(icon, Object(), nullptr, 0);
  _timers.After(this, SwitchConfiguration::Instance()->CollectTargetTime,
                [this, popFinish] { GameStateFlyingDrop::Pop(0, popFinish); });
}

void GameStateWaterDropBase::PlayFinalPopEffect() {
  Looks::Effect(POP_NAME, *this, 5);
  Looks::Sound(WwiseAudioManager::EventType::WaterDropPop);
}

// ---- Water drops on a piece.

void GameStateWaterDrop::Init(PuzzleNodeInstance& node, Ref<Transform> launcher) {
  if (!CanAttachElseRemove(node)) return;
  _piece = &node;
  if (!launcher) AttachToPiece();
  LaunchFrom(*node.ParentBoard(), launcher);
}

Vector2 GameStateWaterDrop::LandingPosition() const {
  return _piece->StayingBlock ? _piece->StayingBlock->SceneBlock->Centre : _dropPosition;
}

void GameStateWaterDrop::UpdateWhenFlyDone() {
  GameStateWaterDropBase::UpdateWhenFlyDone();
  AttachToPiece();
}

void GameStateWaterDrop::AttachToPiece() {
  if (!_piece->SceneNode) return;
  Object()->SetParent(_piece->SceneNode->Object(), Keep::Local);
  GetTransform()->SetLocalPosition({});
}

GameTargetType GameStateWaterDrop::Target() const { return GameTargetType::WaterDrop; }

// ---- Water drops on a cell.

void GameStateWaterDrop2::Init(const PuzzleBlockInstance& block, Ref<Transform> launcher) {
  _centre = block.SceneBlock->Centre;
  LaunchFrom(*block.ParentBoard(), launcher);
}

Vector2 GameStateWaterDrop2::LandingPosition() const { return _centre; }

GameTargetType GameStateWaterDrop2::Target() const { return GameTargetType::WaterDrop2; }
