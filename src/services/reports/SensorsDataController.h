#pragma once
#include "engine/files/text/Json.h"

/// Connects the game to the analytics service. There is one implementation for each platform.
class ISensorsData {
 public:
  virtual ~ISensorsData() = default;
  virtual void InitSensorsData(const std::string& serverurl, const std::string& configurl, bool isdebug) = 0;
  virtual void TrackEvent(const std::string& eventName, const Json& param) = 0;
  virtual void SetProfile(const Json& param) = 0;
};

/// Holds the only connection to the analytics service. Events are dropped if there is no connection yet.
class SensorsDataController {
 public:
  PROPERTY static std::string SERVER_URL();
  PROPERTY static std::string CONFIG_URL();

  /// `isdebug` is ignored: the service never runs in its debug mode.
  static void Init(bool isdebug);
  PROPERTY static bool IsStarted();
  static void TrackEvent(const std::string& name, const Json& parm);
  static void SetProfile(const Json& parm);

 private:
  static inline Ref<ISensorsData> _instance;
};
