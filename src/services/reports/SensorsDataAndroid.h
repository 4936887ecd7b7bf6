#pragma once
#include "framework/SimpleSingleton.h"
#include "services/reports/SensorsDataController.h"

/// Passes events and the properties of the user to the analytics library on the phone.
class SensorsDataAndroid : public SimpleSingleton<SensorsDataAndroid>, public ISensorsData {
 public:
  static constexpr const char* Bridge = "com.wmx.brennick.SensorDataBridge";

  void InitSensorsData(const std::string& serverurl, const std::string& configurl, bool isdebug) override;
  void TrackEvent(const std::string& eventName, const Json& param) override;
  void SetProfile(const Json& param) override;

 private:
  bool _initOK = false;
};
