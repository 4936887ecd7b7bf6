#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// A place and a lens for the main camera. Of those that are on, the one with the highest priority is shown, of equal
/// ones the latest; the change is a cut.
class VirtualCamera : public Component {
 public:
  static void StepAll();

  int Priority = 10;
  float LensSize = 5;     // half the height seen
  Ref<Transform> Follow;  // in x and y
  float Damping = 0.5f;   // seconds

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void FollowTarget();

  Vector2 _velocity;
};

}  // namespace engine
