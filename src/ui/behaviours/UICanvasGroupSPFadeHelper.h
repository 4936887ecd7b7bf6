#pragma once

namespace engine {
class CanvasGroup;
class SkeletonSprite;
}  // namespace engine

/// Keeps skeletons, which no canvas group reaches, as transparent as one.
class UICanvasGroupSPFadeHelper : public Component {
 public:
  Ref<CanvasGroup> FadeCanvasGroup;
  std::vector<Ref<SkeletonSprite>> SPAnimation;

 protected:
  void OnFrame() override;
};
