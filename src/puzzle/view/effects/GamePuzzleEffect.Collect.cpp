// Flights of collected pieces to the icon of their target.
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "engine/motion/tweens/Tweens.h"
#include "puzzle/elements/layers/PuzzleShadowHelper.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/CurveUtility.h"

namespace {
constexpr float FlightDepth = 100;  // z offset; a larger one moves the shadow further away from the object
}

Tween GamePuzzleEffect::FlyToIcon(Ref<Transform> host, Vector3 target) {
  const SwitchConfiguration& look = *SwitchConfiguration::Instance();
  Vector3 from = host->Position();
  float swerve = from.y > target.y ? -look.BezierControlDisY : look.BezierControlDisY;
  std::array way{from, from + Vector3(look.BezierControlDisX, swerve, 0), Vector3(target.x, target.y, from.z)};
  auto fly = [host, way](float share) {
    float depth = FlightDepth * SwitchConfiguration::Instance()->CollectTargetZCurve.At(share);
    host->SetPosition(CurveUtility::GetBezierPoint(way, share) + Vector3(0, 0, depth));
  };
  return tweens::Change(host->Object(), [] { return 0.f; }, fly, 1, look.CollectTargetTime).Eased(EaseKind::Linear);
}

void GamePuzzleEffect::MoveToShadowLayer(Ref<SceneObject> host) {
  host->SetParent(GameMain::Instance()->ShadowLayer->Object(), Keep::World);
  PuzzleShadowHelper::SetPuzzleShadowLayer(host);
}

void GamePuzzleEffect::PlayNodeDropOutAnimation(Vector3 target, Ref<SceneObject> host, Callback<void()> onComplete,
                                                float delay) {
  const SwitchConfiguration& look = *SwitchConfiguration::Instance();
  MoveToShadowLayer(host);
  tweens::ScaleTo(host, host->GetTransform()->LocalScale() * 2, look.CollectTargetTime)
      .Eased(look.CollectTargetScaleCurve)
      .Delayed(delay);
  FlyToIcon(host->GetTransform(), target).Delayed(delay).WhenComplete(std::move(onComplete));
}
