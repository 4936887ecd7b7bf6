#include "ui/behaviours/MethodHolder.h"

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "home/scene/effects/DroneController.h"

void MethodHolder::OnFirstFrame() {
  if (image) image->SetNativeSize();
  if (rect) rect->SetNormalizedPosition(rect->NormalizedPosition() + Vector2(0.1f, 0));
  if (controller) controller->PlayEnd(0);
}
