#pragma once
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Maths.h"

namespace engine {

/// The screen and the graphics device, as the game asks about them.
struct Display {
  static int Width();
  static int Height();
  static float Aspect() { return static_cast<float>(Width()) / static_cast<float>(Height()); }
  static Rect Area() { return {0, 0, static_cast<float>(Width()), static_cast<float>(Height())}; }
  static float PixelsPerCentimetre();  // a phone's when the device does not tell
  /// The window tells it; what is drawn follows in the same frame.
  static void SetSize(int width, int height, float pixelsPerCentimetre = 0);

  static std::string GraphicsInterface();
  static std::string GraphicsDevice();
  static constexpr int ShaderLevel = 45;  // model × 10

  /// Kept from run to run.
  static int Quality();
  static void SetQuality(int level);
};

}  // namespace engine
