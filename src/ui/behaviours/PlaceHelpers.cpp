#include "ui/behaviours/PlaceHelpers.h"

void Rotate::OnFirstFrame() { angle = Place()->Angles(); }

void Rotate::OnFrame() {
  angle.y += Clock::Delta() * DegreesPerSecond;
  Place()->SetAngles(angle);
}

void ScaleWithParent::OnFrame() {
  if (Ref<SceneObject> parent = Object()->Parent()) Place()->SetLocalScale(parent->Place()->LocalScale());
}
