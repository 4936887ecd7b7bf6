#pragma once
#include "engine/draw/Camera.h"

/// Gives its camera the zoom of another.
class CameraFollower : public Component {
 public:
  Ref<Camera> TargetCamera;

 protected:
  void OnFirstFrame() override;
  void OnLateFrame() override;

 private:
  Ref<Camera> _camera;
};
