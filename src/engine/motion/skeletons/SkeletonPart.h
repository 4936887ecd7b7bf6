#pragma once
#include "engine/motion/skeletons/SkeletonSprite.h"

namespace engine {

/// Some slots of a hidden skeleton in a drawing of their own, so that other things can stand between its parts.
class SkeletonPart : public Drawing {
 public:
  Ref<SkeletonSprite> skeleton;
  // Places in its order from back to front.
  int first = 0;
  int last = 0;

 protected:
  void OnWake() override;
  void Fill(DrawList& list, const Camera& camera) override;
};

}  // namespace engine
