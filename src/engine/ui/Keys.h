#pragma once
#include <cstdint>

namespace engine {

enum class Key : uint8_t { Back, Home, F, L, LeftControl, Count };  // back is Escape on the desktop

/// Keys of the frame.
struct Keys {
  static bool GoneDown(Key key);
  static bool Held(Key key);
  static bool GoneUp(Key key);
  /// Takes effect in the next frame.
  static void Feed(Key key, bool down);
  static void Step();
};

}  // namespace engine
