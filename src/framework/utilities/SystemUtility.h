#pragma once

class SystemUtility {
 public:
  static void EnableScreenSleep();
  static void DisableScreenSleep();
  static void Set30FPS();
  /// Sets 50 frames per second, in spite of its name.
  static void Set60FPS();
};
