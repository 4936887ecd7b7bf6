#pragma once
#include "engine/draw/Camera.h"

/// Copies the zoom of TargetCamera to the camera on this object.
class CameraFollower : public Component {
 public:
  Ref<Camera> TargetCamera;

 protected:
  void OnFirstFrame() override;
  void OnLateFrame() override;

 private:
  Ref<Camera> _camera;
};
