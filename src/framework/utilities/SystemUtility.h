#pragma once

class SystemUtility {
 public:
  static void EnableScreenSleep();
  static void DisableScreenSleep();
  static void Set30FPS();
  /// 50, in spite of its name.
  static void Set60FPS();
};
