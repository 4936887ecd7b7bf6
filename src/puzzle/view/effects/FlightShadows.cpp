#include "puzzle/view/effects/FlightShadows.h"

void FlightShadows::OnLateFrame() {
  bool flying = false;
  for (int at = 0; at < Object()->ChildCount() && !flying; ++at)
    if (Ref<SceneObject> child = Object()->Child(at)) flying = child->Active();
  Draw(flying);
}

void FlightShadows::Draw(bool flying) {
  for (Ref<Component> drawer : _drawers)
    if (drawer) drawer->SetEnabled(flying);  // null if the scene is being destroyed
}
