#pragma once
#include "engine/motion/Clip.h"
#include "engine/motion/FieldLink.h"

namespace engine {

/// A clip tied to the objects below one. After the tree has changed, the paths are followed anew.
class ClipPose {
 public:
  explicit ClipPose(Asset<Clip> clip);
  const Asset<Clip>& Source() const { return _clip; }
  /// With a weight below 1 places are mixed with what stands there; other values change over at a half.
  void Write(SceneObject& root, float time, float weight = 1);

 private:
  struct Target {
    Ref<SceneObject> object;
    FieldLink field;
  };
  void Tie(SceneObject& root);

  Asset<Clip> _clip;
  std::vector<Target> _targets;  // one for each track
  int _treeState = 0;
  bool _tied = false;
};

}  // namespace engine
