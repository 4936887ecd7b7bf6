#pragma once
#include <string>

namespace engine {

/// What the rooms above the core bring to a run. engine/Rooms.cpp, which stands above them all, names them.
struct Rooms {
  static void Start(const std::string& persistentFolder, const std::string& packageFolder);
  static void AddLoaders();
  static void BeginFrame();
  static void EndFrame();
  /// The player leaves, perhaps for good, or is back.
  static void Pause(bool paused);
  /// Writes down what the player's device must keep.
  static void Save();
  static void End();
};

}  // namespace engine
