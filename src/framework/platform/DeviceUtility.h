#pragma once

/// The game takes itself for the phone edition, also on a desktop.
class DeviceUtility {
 public:
  static std::string GetDeviceId();
  static bool IsAndroid();
  static bool IsIOS();
  static bool IsFrameAndroid();
  static bool IsFrameIOS();
  static bool IsDebug();
  /// The game's own page in the store; false when it cannot be opened.
  static bool OpenStoreRatePanel();
};
