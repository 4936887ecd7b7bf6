#pragma once
#include <string>
#include <vector>

namespace engine {

class SceneObject;

/// The trees that are open under one name. Kept objects have a scene of their own, which comes first in every search.
struct Scene {
  std::string name;
  std::vector<SceneObject*> roots;

  static Scene& Kept();
  static Scene& Active();
};

}  // namespace engine
