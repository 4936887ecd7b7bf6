#pragma once

/// The platform checks always report Android, even on a desktop.
class DeviceUtility {
 public:
  static std::string GetDeviceId();
  /// Always returns true, even on a desktop.
  static bool IsAndroid();
  static bool IsIOS();
  /// Always returns true, even on a desktop.
  static bool IsFrameAndroid();
  static bool IsFrameIOS();
  /// Always returns false.
  static bool IsDebug();
  /// Opens the game's page in the store. Returns false if it can't be opened.
  static bool OpenStoreRatePanel();
};
