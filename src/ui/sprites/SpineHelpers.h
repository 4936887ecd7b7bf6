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
  Ref<Skeleton> spineAnimation;  // null: uses the skeleton of this object, and its present asset becomes the default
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

/// Stores a drawing that scripts can read.
class SpineBoundFix : public Component {
 public:
  Ref<Drawing> TargetRenderer;
};
