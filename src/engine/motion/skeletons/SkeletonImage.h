#pragma once
#include "engine/motion/skeletons/Skeleton.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows a skeleton on a canvas. The figure's origin is at the pivot of the rectangle.
class SkeletonImage : public Graphic, public Skeleton {
 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void AddTo(DrawList& list, const Colour& tint) override;
};

}  // namespace engine
