#pragma once
#include <string>

#include "engine/core/types/Operation.h"

namespace engine {

/// Scenes by name, or by their place in the build's list. A change happens at the beginning of the next frame.
struct Scenes {
  static void Load(std::string name);
  static void Load(int index);
  /// Reads over several frames first. Done after the new scene has woken.
  static Operation LoadAsync(std::string name);
  static Operation LoadAsync(int index);
  static const std::string& Active();
};

}  // namespace engine
