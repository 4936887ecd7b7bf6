#pragma once
#include <cstdint>

namespace engine {

enum class Key : uint8_t { Back, Home, F, L, LeftControl, Count };  // Back is Escape on a desktop

/// The state of the keys in the current frame.
struct Keys {
  static bool WasPressed(Key key);
  static bool Held(Key key);
  static bool WasReleased(Key key);
  /// Reports that a key was pressed or released. The functions above return the new state after the next Step().
  static void Feed(Key key, bool down);
  /// If true, all keys are ignored. Used while something other than the game covers the screen.
  static void SetIgnored(bool ignored);
  static void Step();
};

}  // namespace engine
