#pragma once
#include <string>
#include <vector>

namespace engine {

class SceneObject;

/// A loaded scene with its root objects. Objects that are kept when the scene changes are in a separate scene, Kept().
/// Searches look in Kept() first, and then in Active().
struct Scene {
  std::string name;
  std::vector<SceneObject*> roots;

  /// Adds root objects to the scene and wakes their components together.
  void Enter(const std::vector<SceneObject*>& trees);

  static Scene& Kept();
  static Scene& Active();
};
/// Performs the scene change that was requested with Scenes::Load().
struct SceneChange {
  /// Returns true if there is a new scene and its objects have woken.
  static bool RunIfReady();
  /// For the end of the program: cancels the change, and clears the name of the active scene.
  static void Cancel();
};

}  // namespace engine
