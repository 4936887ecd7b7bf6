#pragma once
#include "engine/core/objects/Component.h"

/// The source of a sound. It stays in one place or follows an object. When its time is over, it returns to its pool.
class AudioGameObject : public Component {
 public:
  /// In the home scene, `z` is replaced by the z of the camera.
  void SetPosition(Vector3 position);

  Ref<SceneObject> FollowTarget;
  float AutoDespawnTime = 0;  // seconds; 0 or less: it is never removed

 protected:
  void OnFrame() override;
};
