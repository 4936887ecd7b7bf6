#include "home/scene/camera/CameraFollower.h"

void CameraFollower::OnFirstFrame() { _camera = Object()->Get<Camera>(); }

void CameraFollower::OnLateFrame() {
  if (_camera && TargetCamera) _camera->SetHalfHeight(TargetCamera->HalfHeight());
}
