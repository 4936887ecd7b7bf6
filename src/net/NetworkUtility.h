#pragma once

/// Asked before any work on the network. With the build's network switch off the device counts as offline.
class NetworkUtility {
 public:
  static bool IsConnectInternet();
  /// By Wi-Fi or cable.
  static bool IsConnectLocalNet();
};
