#pragma once
#include "home/scene/effects/FxObject.h"

/// Skeletons that appear together.
class SkeletonGroup {
 public:
  std::vector<Ref<SkeletonSprite>> Group;
};

/// A construct effect that reveals skeletons one group after the other, and lets its facility move in at the end.
class FxObjectSub : public FxObject {
 public:
  /// A facility that is moving in arrives at once.
  static void EndMoveOf(Ref<Transform> facilityTransform);

  /// Puts the facility to where it comes from.
  void SetTransformPos(Ref<Transform> facilityTransform, Vector3 posOffset, float durationOffset);
  void TransformMoveOffset();
  bool CheckDestroy(bool isDebug) override;
  // Not virtual: the pool's notices reach these, the manager's own calls the plain ones.
  void OnSpawned();
  void OnDespawned();
  void CallManualDespawn();

  float delayTime = 0;
  float intervalTime = 0;
  std::vector<Ref<SkeletonSprite>> SkeletonDelay;  // each a group of its own, unless there are groups
  std::vector<SkeletonGroup> SkeletonGroupDelay;
  Vector3 PosOffset;  // zero: it does not move
  Vector3 PosTarget;
  float DurationOffset = 0;

 protected:
  void OnEnabled() override;

 private:
  Routine DelayShow();
  void HideSkeletons();

  Ref<Transform> _facilityTransform;
};
