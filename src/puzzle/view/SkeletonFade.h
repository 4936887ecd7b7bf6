#pragma once

namespace engine {
class Image;
class SkeletonImage;
}  // namespace engine

/// Copies the alpha of `Invisible` to a skeleton in every frame. The piece's view fades `Invisible`, which is never
/// drawn itself.
class SkeletonFade : public Component {
 public:
  Ref<Image> Invisible;
  Ref<SkeletonImage> Anim;

 protected:
  void OnLateFrame() override;
};
