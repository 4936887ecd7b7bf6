#include "puzzle/view/effects/FlyToTarget.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/play/panels/LevelInspectorManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

void FlyToTarget::SetConfig(Vector3 collectFinalScale, float scaleTime) {
  _collectFinalScale = collectFinalScale;
  _scaleTime = scaleTime;
}

int FlyToTarget::GetSelfIndex() {
  return std::max(PuzzleGameMain::PuzzleScene()->GetTargetIndex(GameTargetType::SnowMan), 0);
}

void FlyToTarget::PlayPizzaFlyAnimation() {
  if (PizzaAni) PizzaAni->Stop();
  PlayNodeDropOutAnimation(LevelInspectorManager::TargetIconPosition(GetSelfIndex()), GetTransform(),
                           {this, &FlyToTarget::Arrive});
}

void FlyToTarget::Arrive() {
  FlyToTargetCallback();
  if (Pizza) Pizza->SetEnabled(false);
}

void FlyToTarget::PlayNodeDropOutAnimation(Vector3 target, Ref<Transform> host, Callback<void()> onComplete, float) {
  GamePuzzleEffect::MoveToShadowLayer(host->Object());
  Sequence()
      .Append(tweens::ScaleTo(host->Object(), _collectFinalScale, _scaleTime))
      .Append(GamePuzzleEffect::FlyToIcon(host, target))
      .Together(tweens::ScaleTo(host->Object(), 1.f, SwitchConfiguration::Instance()->CollectTargetTime))
      .OwnedBy(host->Object())
      .WhenComplete(std::move(onComplete));
}
