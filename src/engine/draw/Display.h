#pragma once
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Maths.h"

namespace engine {

/// The size of the area that the game draws to, in pixels and without the window's black bars, and facts about the
/// graphics device.
struct Display {
  static int Width();
  static int Height();
  static float Aspect() { return static_cast<float>(Width()) / static_cast<float>(Height()); }
  static Rect Area() { return {0, 0, static_cast<float>(Width()), static_cast<float>(Height())}; }
  /// If the device doesn't report the screen's physical size, assumes that the screen is as high as that of a phone.
  static float PixelsPerCentimetre();
  /// Called by the window before each frame, so that the frame is drawn in the window's current size.
  static void SetSize(int width, int height, float pixelsPerCentimetre = 0);

  static std::string GraphicsInterface();
  static std::string GraphicsDevice();
  static constexpr int ShaderLevel = 45;  // shader model 4.5, times 10

  /// The quality level. It is stored in the preferences.
  static int Quality();
  static void SetQuality(int level);
};

}  // namespace engine
