#include "engine/motion/skeletons/SkeletonPart.h"

#include "engine/draw/materials/Materials.h"

namespace engine {

void SkeletonPart::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Skeleton());
}

void SkeletonPart::Fill(DrawList& list, const Camera&) {
  if (!skeleton) return;
  skeleton->DrawTo(list, PaintOf(0), 1 / Sprite::DefaultPixelsPerUnit, skeleton->GetTransform()->ToWorld(),
                   skeleton->Tint(), {first, last});
}

}  // namespace engine
