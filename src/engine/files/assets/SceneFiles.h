#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/files/text/Json.h"

namespace engine {

template <class T>
class Task;
class Tracked;

/// The texts of scenes by name: in loaded bundles first, the newest first, then in the package. A missing one is an
/// error.
struct SceneFiles {
  struct Scene {
    Json Text;
    std::vector<std::shared_ptr<Tracked>> Needs;  // all that it refers to: while they are held, making it reads nothing
  };
  static Json Load(const std::string& name);
  static Task<Scene> LoadAsync(std::string name);
  /// The scenes that the package lists; the program starts with the first.
  static std::vector<std::string> Names();
};

}  // namespace engine
