#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// Position and zoom for the main camera. The main camera uses the enabled virtual camera with the highest priority. If
/// several have the same priority, it uses the one that was enabled last. It switches to another virtual camera without
/// a transition.
class VirtualCamera : public Component {
 public:
  static void UpdateMainCamera();

  int Priority = 10;
  float LensSize = 5;     // half of the visible height, in world units
  Ref<Transform> Follow;  // moves to this object, in x and y only
  float Damping = 0.5f;   // seconds to reach the followed object, approximately

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void FollowTarget();

  Vector2 _velocity;
};

}  // namespace engine
