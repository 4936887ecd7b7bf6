#include "puzzle/view/layers/GameStateWallPaperSpine.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/model/board/BoardEvents.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/GamePuzzleBoard.h"

using Heard = WwiseAudioManager::EventType;
using MarlowFramework::MarlowEventManager;

namespace {
constexpr int LongestRun = 100;  // maximum length of a strip, in cells; no board is longer

float SecondsPerCell() { return EliminateConfiguration::Instance()->WallPaperMoveOneBlockTime; }
}  // namespace

void GameStateWallPaperSpine::Reset(int) {
  _timers.StopAll();
  GetTransform()->SetLocalRotation({});
  if (!image) return;
  tweens::StopOf(image->Object());
  image->SetFillAmount(1);
  tweens::StopOf(_skeletonAni->Object());
  _skeletonAni->Object()->SetActive(false);
  _skeletonAni->GetTransform()->SetLocalPosition(_rollStart);
  _skeletonAni->SetAlpha(1);
  imageToShowInMask->SetActive(false);
}

void GameStateWallPaperSpine::OnEnabled() {
  MarlowEventManager::Listen(this, &GameStateWallPaperSpine::UsePower);
  MarlowEventManager::Listen(this, &GameStateWallPaperSpine::UsePowerDone);
}

void GameStateWallPaperSpine::OnDisabled() {
  MarlowEventManager::StopListening(this, &GameStateWallPaperSpine::UsePower);
  MarlowEventManager::StopListening(this, &GameStateWallPaperSpine::UsePowerDone);
}

void GameStateWallPaperSpine::UsePower(const AddMask&) { Looks::SetActive(imageToShowInMask, true); }

void GameStateWallPaperSpine::UsePowerDone(const RemoveMask&) { Looks::SetActive(imageToShowInMask, false); }

void GameStateWallPaperSpine::FaceTo(PuzzleDir dir) {
  if (IsStraight(dir)) GetTransform()->SetLocalAngles({0, 0, 180.f - 90 * static_cast<int>(dir)});
}

void GameStateWallPaperSpine::Pop(int param, Callback<void()>) {
  if (param == static_cast<int>(PuzzleDir::None)) {
    Looks::Effect("FX_WallPaper", *this, 1);
    return OnDead();
  }
  RollUpSheet();
  if (param == UnderTheRoll)
    _timers.After(this, SecondsPerCell(), {this, &GameStateWallPaperSpine::OnDead});
  else
    PlayAni();
}

void GameStateWallPaperSpine::RollUpSheet() {
  if (image) tweens::FillTo(image, 0, SecondsPerCell()).Eased(EaseKind::Linear);
}

void GameStateWallPaperSpine::PlayAni() {
  Looks::Sound(Heard::WallPaper);
  if (!image) return;
  _skeletonAni->Object()->SetActive(true);
  _skeletonAni->Play(AnimationName, false);
  Vector3 far = _rollStart + Vector3(0, GamePuzzleBoard::CellSize * LongestRun, 0);
  tweens::MoveTo(_skeletonAni->Object(), far, SecondsPerCell() * LongestRun, Space::Local).Eased(EaseKind::Linear);
}

void GameStateWallPaperSpine::Dead() {
  const EliminateConfiguration& look = *EliminateConfiguration::Instance();
  WwiseAudioManager::Instance()->PostEvent(Heard::StopWallPaper);
  _timers.After(this, look.WallPaperFadeOutTime, {this, &GameStateWallPaperSpine::OnDead});
  if (!image) return;
  tweens::StopOf(_skeletonAni->Object());
  auto fade = [roll = _skeletonAni](float share) {
    roll->SetAlpha(EliminateConfiguration::Instance()->WallPaperFadeOutCurve.At(share));
  };
  tweens::Change(
      _skeletonAni->Object(), [] { return 0.f; }, fade, 1, look.WallPaperFadeOutTime)
      .Eased(EaseKind::Linear);
}
