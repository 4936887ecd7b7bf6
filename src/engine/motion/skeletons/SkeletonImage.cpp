#include "engine/motion/skeletons/SkeletonImage.h"

#include "engine/core/objects/SceneObject.h"
#include "engine/core/objects/Transform.h"

namespace engine {

void SkeletonImage::OnWake() {
  Graphic::OnWake();
  Initialise(false);
}

void SkeletonImage::OnEnabled() { StartStepping(); }
void SkeletonImage::OnDisabled() { StopStepping(); }

void SkeletonImage::AddTo(DrawList& list, const Colour& tint) {
  DrawTo(list, {SharedMaterial().Get()}, 1, GetTransform()->ToWorld(), tint);
}

}  // namespace engine
