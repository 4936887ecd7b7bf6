#pragma once

namespace engine {
class Canvas;
class CanvasGroup;
class Drawing;
class SkeletonImage;
}  // namespace engine

/// Keeps a skeleton or particles in step with the panel that they belong to: its place in the drawing order, and its
/// fading.
class ActUIHelper : public Component {
 public:
  enum class EActUI { Unknown, Spine, Particles, SpineUGUI };

  EActUI UIType = EActUI::Unknown;
  Ref<Canvas> ParentCanvas;
  Ref<CanvasGroup> ParentCanvasGroup;
  Ref<SceneObject> Go;             // its own object when none is named
  float ParticleDisplayAlpha = 0;  // particles show once the panel has faded in so far
  int OrderOffset = 0;             // over the canvas; 0 leaves the order alone
  Colour SPorignColor;
  Ref<Drawing> SPRenderer;
  Ref<SkeletonImage> SPGraphic;

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  void FollowOrder();
  void FadeParticles();
  void FadeSkeleton();

  static constexpr float TOLERANCE = 0.0001f;
  std::optional<float> _shownAlpha;  // as written last: a panel at rest costs nothing
};
