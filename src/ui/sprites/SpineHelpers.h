#pragma once
#include "engine/motion/skeletons/Skeleton.h"

namespace engine {
class Drawing;
}

class SpineAnimationHelper {
 public:
  /// Returns false if `spine` is null.
  static bool HasAnimation(Ref<Skeleton> spine, const std::string& animName);
};

/// Changes the asset that a skeleton shows, and can change it back to the default asset.
class SpineLiveSwitch : public Component {
 public:
  void SwitchSpine(const std::string& AssetName);
  void SwitchSpine(Asset<SkeletonData> targetAsset);
  void SwitchToDefalut();

  std::vector<Asset<SkeletonData>> SpineAssets;
  /// If null, the first call of SwitchSpine() sets it to the skeleton of this object, and sets DefaultAsset to the
  /// current asset of that skeleton.
  Ref<Skeleton> spineAnimation;
  Asset<SkeletonData> DefaultAsset;
};

/// Lets animation clips and buttons set an animation: they can only call functions by name.
class SpineSetAnimation : public Component {
 public:
  void SetAnimation(const std::string& animName);
  void SetAnimationLoop();
  void SetAnimationNotLoop();

  Ref<Skeleton> target;
};

/// Only stores a reference to a drawing, for scripts that correct the bounds of the drawing.
class SpineBoundFix : public Component {
 public:
  Ref<Drawing> TargetRenderer;
};
