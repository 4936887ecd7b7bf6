#pragma once
#include "engine/core/objects/SceneObject.h"

namespace engine {

/// Moves its object to a world position, in real time instead of game time. It disables itself on arrival. Disabling it
/// earlier stops the movement.
class SpringMover : public Component {
 public:
  /// Adds a SpringMover to the object if it has none.
  static Ref<SpringMover> Begin(Ref<SceneObject> object, Vector3 target, float strength);

  Vector3 Target;
  float Strength = 10;

 protected:
  void OnFrame() override;
};

}  // namespace engine
