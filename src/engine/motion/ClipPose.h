#pragma once
#include "engine/motion/Clip.h"
#include "engine/motion/FieldLink.h"

namespace engine {

/// Applies a clip to the objects below a root object. The objects are found by their paths, and searched again after
/// the scene tree has changed.
class ClipPose {
 public:
  explicit ClipPose(Asset<Clip> clip);
  const Asset<Clip>& Source() const { return _clip; }
  /// With a weight below 1, position, rotation and scale are mixed with the current ones. Other values are only set if
  /// the weight is at least 0.5.
  void ApplyPose(SceneObject& root, float time, float weight = 1);

 private:
  struct Target {
    Ref<SceneObject> object;
    FieldLink field;
  };
  void BindTargets(SceneObject& root);

  Asset<Clip> _clip;
  std::vector<Target> _targets;  // one per track
  int _treeVersion = 0;
  bool _tied = false;
};

}  // namespace engine
