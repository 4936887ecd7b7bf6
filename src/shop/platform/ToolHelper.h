#pragma once

namespace Tessel::Vesmer {

/// Data about the device and the game for the publisher's platform. This edition returns fixed values.
class ToolHelper {
 public:
  struct DeviceInfo {
    std::string available_disk_size, available_mem_size, battery_remain;
    std::string device_cookie, device_id, device_name, factory, idfv, is_notify, is_vpn, jailbreak;
    std::string language, model, net_operator, net_type, os, package_name, phone_number, resolution;
    std::string total_disk_size, total_mem_size, version;
  };

  /// Always returns nullopt.
  static std::optional<DeviceInfo> GetDeviceInfoStats();
  /// Always returns "Unknown".
  static std::string GetDeviceModel();
  /// Always returns "Unknown".
  static std::string GetDeviceOS();
  /// Always returns an empty text.
  static std::string GetDeviceType();
  /// Always returns "CN".
  static std::string GetCountry();
  static std::string GetGameId();
  static std::string GetOpId();
  static std::string GetOpGameId();

  static constexpr const char* sUnknown = "Unknown";
};

/// The platform's component in a scene. It does nothing in this edition.
class VesmerControl : public Component {};

class VesmerTools {
 public:
  /// Does nothing.
  static void ShowLogout();
};

}  // namespace Tessel::Vesmer
