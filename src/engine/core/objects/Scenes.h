#pragma once
#include <string>

#include "engine/core/time/Awaitable.h"

namespace engine {

/// Loads scenes by name, or by index in the list of all scenes. The new scene replaces the active one at the beginning
/// of the next frame.
struct Scenes {
  static void Load(std::string name);
  static void Load(int index);
  /// Loads the scene over several frames, and then replaces the active one. The returned Awaitable is done when the new
  /// scene's components have woken.
  static Awaitable LoadAsync(std::string name);
  static Awaitable LoadAsync(int index);
  static const std::string& Active();
};

}  // namespace engine
