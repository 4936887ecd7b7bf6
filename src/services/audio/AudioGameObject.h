#pragma once
#include "engine/core/objects/Component.h"

/// Where a sound comes from. It stays or follows an object, and goes back to its pool when its time is over.
class AudioGameObject : public Component {
 public:
  /// At the depth of the home's camera, when there is one.
  void SetPosition(Vector3 position);

  Ref<SceneObject> FollowTarget;
  float AutoDespawnTime = 0;  // seconds; with 0 or less it stays

 protected:
  void OnFrame() override;
};
