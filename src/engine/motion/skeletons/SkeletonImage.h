#pragma once
#include "engine/motion/skeletons/Skeleton.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A skeleton on a canvas, standing on its rectangle's pivot.
class SkeletonImage : public Graphic, public Skeleton {
 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void AddTo(DrawList& list, const Colour& tint) override;
};

}  // namespace engine
