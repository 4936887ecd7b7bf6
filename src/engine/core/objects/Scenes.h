#pragma once
#include <string>

#include "engine/core/types/Operation.h"

namespace engine {

/// Loads scenes by name, or by index in the list of all scenes. The new scene replaces the active one at the beginning
/// of the next frame.
struct Scenes {
  static void Load(std::string name);
  static void Load(int index);
  /// Loads the scene over several frames, and then replaces the active one. The operation is done when the new scene
  /// has woken.
  static Operation LoadAsync(std::string name);
  static Operation LoadAsync(int index);
  static const std::string& Active();
};

}  // namespace engine
