#pragma once

namespace engine {
class Image;
class SkeletonImage;
}  // namespace engine

/// Lets a skeleton fade with the picture that its piece's view fades, which is never seen itself.
class SkeletonFade : public Component {
 public:
  Ref<Image> Invisible;
  Ref<SkeletonImage> Anim;

 protected:
  void OnLateFrame() override;
};
