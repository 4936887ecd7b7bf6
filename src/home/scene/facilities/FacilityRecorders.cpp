/*
 * Copies the name of the picture, or of the skeleton, skin and animation, that the object shows
 * into authored fields. If the drawing or its data is missing, the earlier values stay.
 */
#include "home/scene/facilities/FacilityRecorders.h"

#include "engine/draw/SpriteDrawing.h"
#include "engine/motion/skeletons/SkeletonSprite.h"

void ConstructFacilitySpriteRecorder::Record() {
  if (Ref<SpriteDrawing> drawing = Object()->Get<SpriteDrawing>(); drawing && drawing->Picture())
    spriteName = drawing->Picture()->Name();
}

void ConstructFacilitySpineRecorder::Record() {
  Ref<SkeletonSprite> skeleton = Object()->Get<SkeletonSprite>();
  if (!skeleton || !skeleton->Data()) return;
  skeletonName = skeleton->Data()->Name();
  skinName = skeleton->InitialSkin();
  animationName = skeleton->AnimationName();
  loop = skeleton->Loops();
}
