#pragma once
#include <string>
#include <vector>

namespace engine {

class SceneObject;

/// The trees that are open under one name. Kept objects have a scene of their own, which comes first in every search.
struct Scene {
  std::string name;
  std::vector<SceneObject*> roots;

  /// Takes the trees in and wakes them as one batch.
  void Enter(const std::vector<SceneObject*>& trees);

  static Scene& Kept();
  static Scene& Active();
};
/// The change that Scenes was asked for.
struct SceneChange {
  /// True when a new scene has woken.
  static bool Run();
  static void Drop();
};

}  // namespace engine
