/*
 * Shows the idle particles of the piece, its spin, its rays and its final burst. StartWaitAnim()
 * begins the spin and stores the coordinate from which AddRayTarget() measures, so it must run
 * first. UpdateRay() then has to be called repeatedly: it moves a ray through its states by the
 * level's clock and may swap the ray's target for a special piece on arrival. OnStartRealPop()
 * finally waits a moment, clears the bolts and the targets' effects, and reports back to its
 * caller.
 */
#include "puzzle/view/items/GamePuzzleNodeItemAll.h"

#include "engine/draw/particles/ParticleDrawing.h"
#include "engine/ui/Canvas.h"
#include "framework/timers/FrameLogicTimer.h"
#include "framework/timers/PuzzleTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/effects/LightningBoltEx.h"

using RayState = PuzzleItemNodeAll::RayState;

namespace {

constexpr float PauseDelay = 0.2f;  // seconds; lets some particles appear before they are paused

const ItemAllEffectPropery& Timings() { return EliminateConfiguration::Instance()->ItemAllEffectProperty; }

/// Returns the view of a piece, or null if that view already shows another piece.
Ref<GamePuzzleNode> ViewOf(PuzzleNodeInstance* node) {
  // A piece may still point to a view that has since been given to another piece, so the link must
  // hold in both directions. Callers have to expect null.
  return node && node->SceneNode && node->SceneNode->NodeInstance == node ? node->SceneNode : nullptr;
}

}  // namespace

// ---- Idle effects.

void GamePuzzleNodeItemAll::Reset() {
  GamePuzzleNodeItem::Reset();
  _startPopTime = 0;
  _playedEffectTime = 0;
  _pauseIdle = false;
  PlayIdleEffect(false);
}

void GamePuzzleNodeItemAll::OnFrame() {
  if (!EffectObject || !NodeInstance) return;
  // The time also runs while the idle effect is paused. If EffectTime passes in the pause, a new
  // effect is chosen in the first frame after it.
  _playedEffectTime += Clock::Delta();
  if (_playedEffectTime >= EffectTime && !_pauseIdle) InitEffect();
  UpdateAlpha();
}

void GamePuzzleNodeItemAll::InitEffect() {
  auto isRich = [](Ref<GamePuzzleNode> view) {
    auto other = view.As<GamePuzzleNodeItemAll>();
    return other && other->IsPlayingComplexEffect;
  };
  // Lets only one piece on the board show the complex effect at a time. If this piece is in the
  // list, its own flag counts too, so its complex effect is followed by the normal one.
  bool taken = std::ranges::any_of(NodeInstance->ParentBoard()->NodeHolder()->GetActiveNodeItemAll(), isRich);
  // `Probability` is a percentage: with 30, about 30 of 100 choices give the complex effect,
  // provided that it is not taken.
  PlayIdleEffect(!taken && Random::Int(100) < Probability);
  _playedEffectTime = 0;
}

void GamePuzzleNodeItemAll::ResetEffect() {
  if (!EffectObject) return;
  EffectObject->GetTransform()->SetLocalScale({1, 1, 1});
  EffectObject->GetTransform()->SetLocalPosition({});
  EffectObject->Object()->Get<ParticleDrawing>()->look.pivot = {};
}

// Starts one of the two idle effects. The other one creates no new particles, but its existing ones stay until they
// fade.
void GamePuzzleNodeItemAll::PlayIdleEffect(bool complex) {
  if (!EffectNormal || !EffectComplex) return;
  // Must run before `EffectObject` changes, because it restores the effect that has been playing
  // until now.
  ResetEffect();
  IsPlayingComplexEffect = complex;
  EffectObject = complex ? EffectComplex : EffectNormal;
  (complex ? EffectNormal : EffectComplex)->Stop();
  EffectObject->Play();
}

// Copies the alpha of the scene's canvas group into the particles' material, so that they fade
// together with it.
void GamePuzzleNodeItemAll::UpdateAlpha() {
  if (!EffectObject) return;
  float alpha = GameMain::GamePuzzleScene()->PanCanvsGroup->Alpha();
  EffectObject->Object()->Get<ParticleDrawing>()->SharedMaterial()->SetMainColour({1, 1, 1, alpha});
}

void GamePuzzleNodeItemAll::SetItemAllPivot(Ref<Transform> trans, PuzzleDir dir) {
  constexpr float Lean = -10;
  const Vector2 side = PuzzleDirUtility::ToVector2(dir), size = ParticleEffectRectSize;
  const Vector3 scale = trans->LocalScale(), away(-side.x * size.x * scale.x, -side.y * size.y * scale.y);
  if (EffectObject) EffectObject->Object()->Get<ParticleDrawing>()->look.pivot = side * ParticPivot;
  // `away` points against `dir`, and subtracting it moves `trans` towards `dir` by half the size
  // of the effect, leant by -10 degrees. Example: with side (1, 0), width 100 and scale 1, the
  // shift is 50 units long.
  trans->SetLocalPosition(trans->LocalPosition() - Quaternion::FromAngles({0, 0, Lean}) * away / 2);
}

void GamePuzzleNodeItemAll::PauseNodeIdleEffect(bool withScale) {
  GamePuzzleNodeItem::PauseNodeIdleEffect(withScale);
  _pauseIdle = true;
  if (!EffectObject) return;
  RunAfterIfSamePiece(PauseDelay, [this] {
    // PlayNodeIdleEffect() may have resumed the effect during the delay, so the flag is checked
    // again.
    if (_pauseIdle) EffectObject->Pause();
  });
}

void GamePuzzleNodeItemAll::PlayNodeIdleEffect(bool withScale) {
  GamePuzzleNodeItem::PlayNodeIdleEffect(withScale);
  _pauseIdle = false;
  if (EffectObject) EffectObject->Play();
}

// ---- The spin.

void GamePuzzleNodeItemAll::StartWaitAnim() {
  GameState state = PuzzleGameMain::Instance()->State();
  if (state == GameState::Running || state == GameState::LastBonus)
    Looks::Sound(WwiseAudioManager::EventType::LightningSpin);
  GamePuzzleEffect::MoveAboveBoard(Object(), "AllEff");
  // Removes the spin effect of an earlier call; otherwise its reference would be overwritten and
  // nothing could despawn it.
  DestoryRotateEffect();
  _rotateEffectObj = GamePuzzleEffect::PlayItemAllRotateEffect(GetTransform());
  if (_presentationObj) _presentationObj->SetActive(false);
  _startPopTime = PuzzleTimer::time();
  // AddRayTarget() measures from this coordinate, even if the piece has moved by then.
  _startPopCoord = NodeInstance->Coord();
}

bool GamePuzzleNodeItemAll::IsPlayWaitAnim() const {
  return PuzzleTimer::time() <= _startPopTime + Timings().WaitDelay;
}

// Clears the member as it despawns the effect, so that repeated calls do not despawn the same
// object twice.
void GamePuzzleNodeItemAll::DestoryRotateEffect() { PuzzleViews::Despawn(std::exchange(_rotateEffectObj, nullptr)); }

void GamePuzzleNodeItemAll::UnloadEffs() {
  GamePuzzleNodeItem::UnloadEffs();
  DestoryRotateEffect();
}

// ---- The rays. The time of each hit is calculated in advance; the drawn lightning bolts only follow it.

PuzzleItemNodeAll::RayTracing GamePuzzleNodeItemAll::AddRayTarget(PuzzleNodeInstance& target, int index) const {
  // Measured in cells, so that the flight takes equally long on every screen size.
  FastVector2Int way = target.Coord() - _startPopCoord;
  // Example: with RayDelay 0.1, WaitRay 0.1 and RaySpeed 20, the ray with index 3 to a target 3
  // columns and 4 rows away starts after 0.3 s. It flies 5 / 20 = 0.25 s and hits after 0.3 + 0.1
  // + 0.25 = 0.65 s.
  double start = PuzzleTimer::time() + Timings().RayDelay * index;
  float flight = std::sqrt(static_cast<float>(way.x * way.x + way.y * way.y)) / Timings().RaySpeed;
  return {&target, nullptr, start, start + Timings().WaitRay + flight};
}

// Makes at most one change of state per call, so after a long frame a ray needs several calls to
// catch up. Returns true once the ray is finished.
bool GamePuzzleNodeItemAll::UpdateRay(PuzzleItemNodeAll::RayTracing& ray) {
  double now = PuzzleTimer::time();
  float flight = ray.FullyProgressTime - ray.StartTime - Timings().WaitRay;
  // Checked before the arrival below, so that the bolt is requested even if one long frame covers
  // its whole flight.
  if (ray.State == RayState::RAYING && !ray.ThunderHead && now >= ray.StartTime + Timings().WaitRay)
    ray.ThunderHead = GamePuzzleEffect::PlayItemAllLineBoltEffect(this, ViewOf(ray.Target));

  if (ray.State == RayState::WAIT_TO_START && now >= ray.StartTime) {
    if (Ref<GamePuzzleNode> target = ViewOf(ray.Target))
      GamePuzzleEffect::PlayItemAllLineBoltStartEffect(GetTransform(),
                                                       target->GetTransform()->Position() - GetTransform()->Position());
    ray.State = RayState::RAYING;
  } else if (ray.State == RayState::RAYING && now >= ray.FullyProgressTime) {
    OnRayArrived(ray);
    // The ray stays in this state for one more flight time, in which the bolt dims. In the example
    // of AddRayTarget(), it hits after 0.65 s and finishes after 0.9 s.
    ray.State = RayState::FADING_TO_TARGET;
  } else if (ray.State == RayState::FADING_TO_TARGET && now >= ray.FullyProgressTime + flight) {
    ray.State = RayState::FINISH;
  }
  return ray.State == RayState::FINISH;
}

bool GamePuzzleNodeItemAll::NeedChange() const {
  auto owner = NodeInstance.As<PuzzleItemNodeAll>();
  return owner && owner->NeedChange();
}

void GamePuzzleNodeItemAll::OnRayArrived(PuzzleItemNodeAll::RayTracing& ray) {
  // Only a piece that stays in a block can be changed, and both the block and the piece must allow
  // it. Other targets just get the effect that announces their pop.
  PuzzleBlockInstance* block = ray.Target->StayingBlock;
  if (!NeedChange() || !block || !block->CanAllStatusChangeKey() || !ray.Target->CanAllStatusChangeKey())
    return GamePuzzleEffect::PlayItemAllNodeReadyToPopEffect(ViewOf(ray.Target));
  GamePuzzleEffect::PlayItemAllItemReadyToPopEffect(ViewOf(ray.Target));
  // The effect before this line belongs to the old piece and the one after it to the new piece.
  // The ray must keep the new target, because the burst looks up the view through it.
  ray.Target = NodeInstance.As<PuzzleItemNodeAll>()->ReplaceTargetWithChangeToItem(*ray.Target);
  GamePuzzleEffect::PlayItemAllItemPopEffect(ViewOf(ray.Target));
}

// ---- The burst.

void GamePuzzleNodeItemAll::OnStartRealPop(const std::vector<PuzzleItemNodeAll::RayTracing>& rayList,
                                           Callback<void()> animCompleteCB) {
  // The list is copied because the caller's own may be gone after the delay. The callback runs
  // even if this view no longer exists, so the pop can go on.
  PuzzleViews::After(Timings().RayDoneDelay, [view = Ref(this), rayList, animCompleteCB] {
    if (view) view->PlayFinalPopEffect(rayList);
    animCompleteCB();
  });
}

void GamePuzzleNodeItemAll::PlayFinalPopEffect(const std::vector<PuzzleItemNodeAll::RayTracing>& rayList) {
  DestoryRotateEffect();
  GamePuzzleEffect::PlayItemAllRotateEndEffect(GetTransform());
  for (const auto& ray : rayList) {
    // Comes before the check of the target's view, so that the bolt disappears even if the target
    // has no view any more.
    if (ray.ThunderHead) PuzzleViews::Despawn(ray.ThunderHead->Object());
    Ref<GamePuzzleNode> target = ViewOf(ray.Target);
    if (!target || !target->PresentationObj()) continue;
    if (!NeedChange()) GamePuzzleEffect::PlayItemAllNodePopEffect(target);
    target->RemoveAnimation();
    if (ray.Target->IsItemNode()) continue;  // special pieces glow until they pop
    // Reset the look of the coloured pieces: if a layer takes the hit, the piece stays on the board.
    target->DestroyItemAllReadyEff();
    target->SnapToBlock();
  }
  Looks::Sound(WwiseAudioManager::EventType::LightningBlast);
}

void GamePuzzleNodeItemAll::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  // The base class gets no callback. The timer alone reports the end, after `_startDropOutDelay`.
  GamePuzzleNodeItem::DoPop(method, nullptr);
  FrameLogicTimer::Instance()->StartTimer(_startDropOutDelay, finishCallBack);
  if (_presentationObj) _presentationObj->SetActive(false);
}
