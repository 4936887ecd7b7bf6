#pragma once

namespace engine {
class Canvas;
class CanvasGroup;
class Drawing;
class SkeletonImage;
}  // namespace engine

/// Adapts a skeleton or particles to the panel that they belong to: to its sorting order and its opacity.
class ActUIHelper : public Component {
 public:
  enum class EActUI { Unknown, Spine, Particles, SpineUGUI };

  EActUI UIType = EActUI::Unknown;
  Ref<Canvas> ParentCanvas;
  Ref<CanvasGroup> ParentCanvasGroup;
  Ref<SceneObject> Go;             // if null, the object of this component
  float ParticleDisplayAlpha = 0;  // particles are hidden while the panel's opacity is below this value
  int OrderOffset = 0;             // added to the canvas's order; 0: the order isn't changed
  Colour SPorignColor;
  Ref<Drawing> SPRenderer;
  Ref<SkeletonImage> SPGraphic;

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  void UpdateSortingOrder();
  void UpdateParticleVisibility();
  void ApplyAlphaToSkeleton();

  static constexpr float TOLERANCE = 0.0001f;
  std::optional<float> _shownAlpha;  // last applied opacity; nothing is done until it changes
};
