#pragma once
#include "engine/motion/skeletons/SkeletonSprite.h"

namespace engine {

/// Draws some slots of a hidden skeleton, so that other objects can be drawn between the parts of the figure.
class SkeletonPart : public Drawing {
 public:
  Ref<SkeletonSprite> skeleton;
  // The first and the last slot, as indexes in the draw order from back to front.
  int first = 0;
  int last = 0;

 protected:
  void OnWake() override;
  void Fill(DrawList& list, const Camera& camera) override;
};

}  // namespace engine
