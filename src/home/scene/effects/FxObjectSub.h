#pragma once
#include "home/scene/effects/FxObject.h"

/// A group of skeletons that appear at the same time.
class SkeletonGroup {
 public:
  std::vector<Ref<SkeletonSprite>> Group;
};

/// A construct effect (repair animation) that shows its skeletons one group after the other. At its end, the facility
/// can slide into its place.
class FxObjectSub : public FxObject {
 public:
  /// Ends the slide of a facility: it jumps to its place.
  static void EndMoveOf(Ref<Transform> facilityTransform);

  /// Moves the facility to `slideStart`, a position in the world. TransformMoveOffset() later slides it back to its
  /// place.
  void SetTransformPos(Ref<Transform> facilityTransform, Vector3 slideStart, float slideSeconds);
  /// Slides the facility back to its place.
  void TransformMoveOffset();
  /// Returns true if the effect and all its skeletons have finished. Destroys nothing.
  bool CheckDestroy(bool isDebug) override;
  // FxObject has three functions with the same names, and they aren't virtual. The pool finds functions by name, so it
  // calls the ones below. FxManager calls the ones of FxObject.
  void OnSpawned();
  void OnDespawned();
  /// Hides the skeletons, and slides the facility to its place. Doesn't return the effect to its pool.
  void CallManualDespawn();

  float delayTime = 0;
  float intervalTime = 0;
  std::vector<Ref<SkeletonSprite>> SkeletonDelay;  // shown one by one; ignored if SkeletonGroupDelay is set
  std::vector<SkeletonGroup> SkeletonGroupDelay;
  Vector3 PosOffset;  // where the slide of the facility starts; zero: no slide
  Vector3 PosTarget;
  float DurationOffset = 0;

 protected:
  void OnEnabled() override;

 private:
  Routine DelayShow();
  void HideSkeletons();

  Ref<Transform> _facilityTransform;
};
