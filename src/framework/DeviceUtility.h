#pragma once

class DeviceUtility {
 public:
  static std::string GetDeviceId();
};
