#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/files/text/Json.h"

namespace engine {

template <class T>
class Task;
class Tracked;

/// Loads the text of a scene by its name: from the newest loaded bundle that contains it, or else from the package.
/// Throws if the scene doesn't exist.
struct SceneFiles {
  struct Scene {
    Json Text;
    /// Assets that the scene refers to. Keep them until the scene is created, so that creating the scene doesn't read
    /// files.
    std::vector<std::shared_ptr<Tracked>> Needs;
  };
  static Json Load(const std::string& name);
  static Task<Scene> LoadAsync(std::string name);
  /// Returns the scenes that the package lists. The program starts with the first one.
  static std::vector<std::string> NamesInPackage();
};

}  // namespace engine
