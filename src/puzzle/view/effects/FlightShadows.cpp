#include "puzzle/view/effects/FlightShadows.h"

void FlightShadows::OnLateFrame() {
  bool flying = false;
  for (int at = 0; at < Object()->ChildCount() && !flying; ++at)
    if (Ref<SceneObject> child = Object()->Child(at)) flying = child->Active();
  SetShadowsDrawn(flying);
}

void FlightShadows::SetShadowsDrawn(bool isDrawn) {
  for (Ref<Component> drawer : _drawers)
    if (drawer) drawer->SetEnabled(isDrawn);  // null if the scene is being destroyed
}
