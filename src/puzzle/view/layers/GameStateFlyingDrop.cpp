/*
 * Throws a drop onto a target and lets it land there. Launch() places the drop at the launcher,
 * and after a delay Fly() starts the arc of the derived class. The straight flight then follows
 * the target step by step until UpdateWhenFlyDone(). The steps run on `_timers`, so StopFlying()
 * can cancel what is still pending. `_dropPosition` links the two parts of the flight: the derived
 * class must set it before the arc starts.
 */
#include "puzzle/view/layers/GameStateFlyingDrop.h"

#include "engine/motion/tweens/Tweens.h"
#include "framework/timers/PuzzleTimer.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

void GameStateFlyingDrop::Reset(int) {
  StopFlying();
  GetTransform()->SetLocalScale({1, 1, 1});
  GetTransform()->SetLocalRotation({});
  _speed = FlyLineSpeed;
}

bool GameStateFlyingDrop::CanAttachElseRemove(const PuzzleNodeInstance& node) {
  if (node.SceneNode) return true;
  Log::Error("Attach to a null node ");
  Pop(0, nullptr);
  return false;
}

void GameStateFlyingDrop::Launch(Ref<Transform> launcher, float scale, float delay) {
  if (!launcher) return _timers.After(this, 0, {this, &GameStateFlyingDrop::UpdateWhenFlyDone});
  GetTransform()->SetLocalScale({scale, scale, scale});
  GetTransform()->SetPosition(launcher->Position());
  _timers.After(this, delay, {this, &GameStateFlyingDrop::Fly});
}

void GameStateFlyingDrop::Fly() {
  StartCurve(_timers.UnlessStopped(this, [this] {
    if (TryAttachAfterCurve()) return UpdateWhenNodePositionOChanged();
    OnDead();
  }));
}

bool GameStateFlyingDrop::TryAttachAfterCurve() { return true; }

void GameStateFlyingDrop::UpdateWhenNodePositionOChanged() {
  Vector2 way = LandingPosition() - _dropPosition;
  float step = _speed * PuzzleTimer::deltaTime();
  // Also covers a distance of 0, which would lead to a division by zero below. With a speed of 500
  // and a frame of 0.02 seconds, a step is 10 units: from 30 units away the drop covers a third of
  // the way, from 8 units away it lands exactly on the target.
  bool arrives = way.Length() <= step;
  _dropPosition += arrives ? way : way * (step / way.Length());
  _speed += SpeedAcc;
  GetTransform()->SetLocalPosition(_dropPosition);
  auto next = arrives ? &GameStateFlyingDrop::UpdateWhenFlyDone : &GameStateFlyingDrop::UpdateWhenNodePositionOChanged;
  _timers.After(this, 0, {this, next});
}

void GameStateFlyingDrop::StopFlying() {
  _timers.StopAll();
  tweens::StopOf(Object());
}

void GameStateFlyingDrop::Pop(int life, Callback<void()> popFinish) {
  StopFlying();
  popFinish();
  if (life < 1) OnDead();
}

void GameStateFlyingDrop::DoInfluenceAni(const InfluenceParam& influPara) {
  if (influPara.InfluType == InfluenceType::Click || influPara.InfluType == InfluenceType::Wind)
    Looks::Sound(WwiseAudioManager::EventType::WaterDropClick);
}

// ---- GameStateSprayDrop.

void GameStateSprayDrop::AttachTo(const PuzzleNodeInstance& node, Vector2 offset) {
  // Needs a piece that has a view, so CanAttachElseRemove() has to be called first.
  OwnerTransform = node.SceneNode->GetTransform();
  Object()->SetParent(node.SceneNode->Object(), Keep::Local);
  GetTransform()->SetLocalPosition({});
  _dropPosition = offset;
}

void GameStateSprayDrop::StartCurve(Callback<void()> done) {
  GamePuzzleEffect::PlayPaintDropFlyAnimation(_dropPosition, GetTransform(), std::move(done));
}

Vector2 GameStateSprayDrop::LandingPosition() const { return {}; }
