#pragma once
#include "engine/motion/skeletons/Skeleton.h"

namespace engine {
class Drawing;
}

class SpineAnimationHelper {
 public:
  /// False for none.
  static bool HasAnimation(Ref<Skeleton> spine, const std::string& animName);
};

/// Gives a skeleton another figure, and its first one again.
class SpineLiveSwitch : public Component {
 public:
  void SwitchSpine(const std::string& AssetName);
  void SwitchSpine(Asset<SkeletonData> targetAsset);
  void SwitchToDefalut();

  std::vector<Asset<SkeletonData>> SpineAssets;
  Ref<Skeleton> spineAnimation;  // none: that of its object, whose figure then becomes the default
  Asset<SkeletonData> DefaultAsset;
};

/// For clips and controls, which can only call by name.
class SpineSetAnimation : public Component {
 public:
  void SetAnimation(const std::string& animName);
  void SetAnimationLoop();
  void SetAnimationNotLoop();

  Ref<Skeleton> target;
};

/// A drawing for scripts to find.
class SpineBoundFix : public Component {
 public:
  Ref<Drawing> TargetRenderer;
};
