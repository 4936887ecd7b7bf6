#pragma once
#include "engine/core/objects/SceneObject.h"

namespace engine {

/// Pulls its object to a place of the world, on real time. It switches itself off on arrival; anyone may do so earlier.
class SpringMover : public Component {
 public:
  /// Adds one to the object when it has none.
  static Ref<SpringMover> Begin(Ref<SceneObject> object, Vector3 target, float strength);

  Vector3 Target;
  float Strength = 10;

 protected:
  void OnFrame() override;
};

}  // namespace engine
