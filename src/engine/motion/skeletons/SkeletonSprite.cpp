#include "engine/motion/skeletons/SkeletonSprite.h"

#include "engine/core/objects/SceneObject.h"
#include "engine/core/objects/Transform.h"
#include "engine/draw/materials/Materials.h"

namespace engine {

void SkeletonSprite::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Skeleton());
  Initialise(false);
}

void SkeletonSprite::OnEnabled() {
  Drawing::OnEnabled();
  StartStepping();
}

void SkeletonSprite::OnDisabled() {
  Drawing::OnDisabled();
  StopStepping();
}

void SkeletonSprite::Fill(DrawList& list, const Camera&) {
  if (!_hidden) DrawTo(list, PaintOf(0), 1 / Sprite::DefaultPixelsPerUnit, GetTransform()->ToWorld(), _colour);
}

}  // namespace engine
