#pragma once

namespace Tessel::Vesmer {

/// What the publisher's platform tells of the device and the game: fixed texts in this edition.
class ToolHelper {
 public:
  struct DeviceInfo {
    std::string available_disk_size, available_mem_size, battery_remain;
    std::string device_cookie, device_id, device_name, factory, idfv, is_notify, is_vpn, jailbreak;
    std::string language, model, net_operator, net_type, os, package_name, phone_number, resolution;
    std::string total_disk_size, total_mem_size, version;
  };

  static std::optional<DeviceInfo> GetDeviceInfoStats();
  static std::string GetDeviceModel();
  static std::string GetDeviceOS();
  static std::string GetDeviceType();
  static std::string GetCountry();
  static std::string GetGameId();
  static std::string GetOpId();
  static std::string GetOpGameId();

  static constexpr const char* sUnknown = "Unknown";
};

/// The platform's object in a scene; it has no work in this edition.
class VesmerControl : public Component {};

class VesmerTools {
 public:
  static void ShowLogout();
};

}  // namespace Tessel::Vesmer
