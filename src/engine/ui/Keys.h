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
  /// Nobody hears a key while something else than the game has the screen.
  static void SetDeaf(bool deaf);
  static void Step();
};

}  // namespace engine
