#pragma once
#include "engine/draw/Drawing.h"
#include "engine/motion/skeletons/Skeleton.h"

namespace engine {

/// Shows a skeleton in the scene. A CanvasGroup has no effect on its alpha.
class SkeletonSprite : public Drawing, public Skeleton {
 public:
  using Skeleton::Queue;  // and not Drawing::Queue(), the render queue
  const Colour& Tint() const { return _colour; }
  void SetTint(const Colour& colour) { _colour = colour; }
  float Alpha() const { return _colour.a; }
  void SetAlpha(float alpha) { _colour.a = alpha; }
  /// If true, the skeleton is not drawn, but it is still animated.
  bool Hidden() const { return _hidden; }
  void SetHidden(bool hidden) { _hidden = hidden; }

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Fill(DrawList& list, const Camera& camera) override;

 private:
  AUTHORED Colour _colour;
  AUTHORED bool _hidden = false;
};

}  // namespace engine
