#include "app/debug/CheatObject.h"

void CheatObject::SetControl(Ref<SceneObject> control) {
  _control = control;
  RefreshControl();
}

void CheatObject::RefreshControl() {
  if (_control) InitControl(_control);
}
