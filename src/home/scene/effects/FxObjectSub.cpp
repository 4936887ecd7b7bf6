#include "home/scene/effects/FxObjectSub.h"

#include "engine/motion/skeletons/SkeletonSprite.h"
#include "engine/motion/tweens/Tweens.h"
#include "home/scene/CurveManager.h"

namespace {

void ShowAndPlay(const SkeletonGroup& group) {
  for (const Ref<SkeletonSprite>& skeleton : group.Group) {
    if (!skeleton) continue;
    skeleton->Object()->SetActive(true);
    skeleton->Initialise(false);
    if (skeleton->HasAnimation("animation")) skeleton->Play("animation", false);
  }
}

bool IsOver(const Ref<SkeletonSprite>& skeleton) {
  return !skeleton || (skeleton->Object()->Active() && !skeleton->Playing());
}

std::string MoveTweenNameOf(const Transform& facility) { return fmt::format("FacilityMove{}", facility.Id()); }

}  // namespace

void FxObjectSub::OnSpawned() {
  PosOffset = PosTarget = {};
  FxObject::OnSpawned();
}

void FxObjectSub::OnEnabled() {
  StopAllRoutines();
  StartRoutine(DelayShow());
}

Routine FxObjectSub::DelayShow() {
  co_await Seconds(delayTime);
  std::vector<SkeletonGroup> groups = SkeletonGroupDelay;
  if (groups.empty())
    for (const Ref<SkeletonSprite>& skeleton : SkeletonDelay) groups.push_back({{skeleton}});
  for (const SkeletonGroup& group : groups) {
    ShowAndPlay(group);
    if (intervalTime > 0) co_await Seconds(intervalTime);
  }
}

bool FxObjectSub::CheckDestroy(bool isDebug) {
  if (!FxObject::CheckDestroy(isDebug)) return false;
  if (IsEnding()) return true;
  if (SkeletonGroupDelay.empty()) return std::ranges::all_of(SkeletonDelay, IsOver);
  return std::ranges::all_of(SkeletonGroupDelay,
                             [](const SkeletonGroup& group) { return std::ranges::all_of(group.Group, IsOver); });
}

void FxObjectSub::OnDespawned() {
  HideSkeletons();
  FxObject::OnDespawned();
  TransformMoveOffset();
}

void FxObjectSub::CallManualDespawn() {
  HideSkeletons();
  FxObject::CallManualDespawn();
  TransformMoveOffset();
}

void FxObjectSub::HideSkeletons() {
  auto hide = [](const std::vector<Ref<SkeletonSprite>>& skeletons) {
    for (const Ref<SkeletonSprite>& skeleton : skeletons)
      if (skeleton) skeleton->Object()->SetActive(false);
  };
  hide(SkeletonDelay);
  for (const SkeletonGroup& group : SkeletonGroupDelay) hide(group.Group);
}

void FxObjectSub::SetTransformPos(Ref<Transform> facilityTransform, Vector3 slideStart, float slideSeconds) {
  _facilityTransform = facilityTransform;
  PosOffset = slideStart;
  DurationOffset = slideSeconds;
  PosTarget = facilityTransform->Position();
  facilityTransform->SetPosition(slideStart);
}

void FxObjectSub::TransformMoveOffset() {
  Ref<Transform> facility = std::exchange(_facilityTransform, nullptr);
  if (!facility || PosOffset == Vector3()) return;
  tweens::MoveTo(facility->Object(), PosTarget, DurationOffset)
      .Eased(CurveManager::Instance()->FacilityMoveAnim)
      .Named(MoveTweenNameOf(*facility));
}

void FxObjectSub::EndMoveOf(Ref<Transform> facilityTransform) {
  tweens::StopNamed(MoveTweenNameOf(*facilityTransform), true);
}
