#pragma once

/// Check this before using the network. If the network is disabled in GameSetting, the device counts as offline.
class NetworkUtility {
 public:
  static bool IsConnectInternet();
  /// True if the connection is Wi-Fi or cable, not mobile data.
  static bool IsConnectLocalNet();
};
