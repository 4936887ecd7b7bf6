#include "ui/behaviours/PlaceHelpers.h"

void Rotate::OnFirstFrame() { angle = GetTransform()->Angles(); }

void Rotate::OnFrame() {
  angle.y += Clock::Delta() * DegreesPerSecond;
  GetTransform()->SetAngles(angle);
}

void ScaleWithParent::OnFrame() {
  if (Ref<SceneObject> parent = Object()->Parent()) GetTransform()->SetLocalScale(parent->GetTransform()->LocalScale());
}
