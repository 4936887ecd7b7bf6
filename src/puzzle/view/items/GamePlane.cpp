/*
 * Takes a plane from its launch to the hit on its target. CreatePlane() spawns it and Setup()
 * chooses its starting direction, which StartFly() needs to build the path. The path is a Bézier
 * curve that Flight moves the plane along, while a separate timer reports the arrival, so the
 * caller does not depend on the drawn flight. PlayPopEffect() ends the plane's life and also
 * removes the trail that StartFly() attached.
 */
#include "puzzle/view/items/GamePlane.h"

#include <numbers>

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/CurveUtility.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/effects/Flight.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;

const EliminateConfiguration& Settings() { return *EliminateConfiguration::Instance(); }

}  // namespace

Ref<GamePlane> GamePlane::CreatePlane(Vector3 position) {
  Ref<GamePlane> plane = PuzzleViews::SpawnAs<GamePlane>(PLANE_NAME);
  GamePuzzleEffect::MoveToShadowLayer(plane->Object());
  // Set after the change of layer, so that the plane starts with the default scale and rotation
  // whatever it had before.
  plane->GetTransform()->SetLocalScale({1, 1, 1});
  plane->GetTransform()->SetLocalRotation({});
  plane->GetTransform()->SetPosition(position);
  return plane;
}

void GamePlane::Setup(int index, int directionCount) {
  // Planes start a quarter turn apart and share directions once these run out. Example: with 4
  // directions, plane 5 gets 5 % 4 * 90 = 90 degrees. A count of 0 is treated as 1, because a
  // remainder by zero is undefined.
  _startAngle = index % std::max(directionCount, 1) * 90;
  Show("");
}

void GamePlane::Show(std::string_view animation, bool loop) {
  for (Ref<Image> still : {_planeImage, _shadowImage})
    if (still) still->SetEnabled(animation.empty());
  if (SkeletonAni) SkeletonAni->SetEnabled(!animation.empty());
  Looks::Play(SkeletonAni, animation, loop);
}

// The delayed call keeps only a reference, so `target` must still exist when the delay is over.
void GamePlane::MarkTargetHint(PuzzleBlockInstance& target) {
  PuzzleViews::After(Settings().HitTargetHintDelay,
                     [&target] { GameCrossItemAnimationHelp::PlayPlaneTargetHint(target); });
}

void GamePlane::StartFly(PuzzleBlockInstance& target, Callback<void()> callback) {
  float angle = DeltaAngle(0, Settings().OriginalAngle + _startAngle);
  GameCrossItemAnimationHelp::DoPlaneFly(Object(), target.SceneBlock->GetTransform(), angle, std::move(callback));
  if (_planeImage) GamePuzzleEffect::PlayFlightLaunchScaleEffect(_planeImage, angle - 90);
  _trailEffect = GamePuzzleEffect::PlayFlightTrailEffect(GetTransform());
  Show("fei", true);
}

void GamePlane::PlayPopEffect() {
  Looks::Sound(WwiseAudioManager::EventType::PaperPlaneHit);
  GamePuzzleEffect::PlayFlightHitTargetEffect(GetTransform());
  // Stop the motion before the plane is despawned, so that no tween goes on moving an object that
  // is no longer in use. The hit effect comes earlier because it needs the plane's transform.
  tweens::StopOf(Object());
  PuzzleViews::Despawn(std::exchange(_trailEffect, nullptr));
  PuzzleViews::Despawn(Object());
}

// ---- The flight path.

void GameCrossItemAnimationHelp::DoPlaneFly(Ref<SceneObject> plane, Ref<Transform> target, float angle,
                                            Callback<void()> callback) {
  const EliminateConfiguration& look = Settings();
  // Without a display the path is not calculated at all, but the callback below still comes after
  // the same delay.
  if (!PuzzleViews::Headless) {
    std::vector<Vector3> controls = CalcualteResultPoint(plane, target, angle);
    controls.push_back(target->Position());
    // The Bézier points form the basic bow; FlyCurve then reshapes it before Flight gets the
    // points.
    std::vector<Vector3> bow = CurveUtility::GetBezierPoints(controls, look.FlyLineCount);
    Flight{CurveUtility::GetPointsInCurve(bow, look.FlyCurve, look.FlyLineCount), Space::World,
           SwitchConfiguration::Instance()->ShadowManOffsetZ, angle}
        .Start(plane->GetTransform(), look.FlyProgressCurve, look.FlyDuration);
  }
  PuzzleViews::After(look.FlyDuration + look.PlaneStayDelay, std::move(callback));
}

std::vector<Vector3> GameCrossItemAnimationHelp::CalcualteResultPoint(Ref<SceneObject> plane, Ref<Transform> target,
                                                                      float angle) {
  const EliminateConfiguration& look = Settings();
  Vector3 start = plane->GetTransform()->Position();
  Vector2 way = target->Position() - start;
  // The turn from the starting direction to the target. Example: a plane that starts at 90 degrees
  // with its target at 0 degrees has to turn by -90.
  float turn = DeltaAngle(angle, SignedAngle({1, 0}, way));
  // A near target or a small turn would leave hardly any curve to see, so the plane takes the long
  // way round: -90 becomes 270. Other flights do so at random, with the probability
  // FlyControProssibility.
  if (way.Length() <= look.FlyControDistance || std::abs(turn) <= look.FlyControlAngle ||
      Random::Value() < look.FlyControProssibility)
    turn = ChangeToBigAngle(turn);

  // The second point lies straight ahead of the plane, which makes the curve leave in the starting
  // direction.
  std::vector points{start, GetNormalPoint(start, angle * Degree, look.OriginalRidius)};
  for (auto [share, radius] : look.ControlPoint)
    points.push_back(GetNormalPoint(start, (angle + share * turn) * Degree, radius));
  return points;
}

float GameCrossItemAnimationHelp::GetFlyProgress(const Curve& curve, int index, int count) {
  return Flight::GetFlyProgress(curve, index, count);
}

Vector3 GameCrossItemAnimationHelp::GetNormalPoint(Vector3 point, float radians, float radius) {
  return point + Vector3(std::cos(radians), std::sin(radians)) * radius;
}

// A turn of 0 becomes -360, so a plane whose target lies straight ahead flies a full loop.
float GameCrossItemAnimationHelp::ChangeToBigAngle(float angle) { return angle < 0 ? angle + 360 : angle - 360; }

void GameCrossItemAnimationHelp::PlayPlaneTargetHint(PuzzleBlockInstance& target) {
  Ref<SceneObject> layer = target.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::BLOCK_UPPER_LAYER);
  GamePuzzleEffect::PlayEffect(PLANE_TARGET_HINT, layer, target.SceneBlock->GetTransform()->Position(), 3);
}
