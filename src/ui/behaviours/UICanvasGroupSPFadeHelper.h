#pragma once

namespace engine {
class CanvasGroup;
class SkeletonSprite;
}  // namespace engine

/// Copies the alpha of a canvas group to skeletons every frame, because canvas groups don't affect skeletons.
class UICanvasGroupSPFadeHelper : public Component {
 public:
  Ref<CanvasGroup> FadeCanvasGroup;
  std::vector<Ref<SkeletonSprite>> SPAnimation;

 protected:
  void OnFrame() override;
};
