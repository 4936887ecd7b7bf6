#pragma once
#include "engine/files/text/Json.h"

/// How a platform reaches the analytics service.
class ISensorsData {
 public:
  virtual ~ISensorsData() = default;
  virtual void InitSensorsData(const std::string& serverurl, const std::string& configurl, bool isdebug) = 0;
  virtual void TrackEvent(const std::string& eventName, const Json& param) = 0;
  virtual void SetProfile(const Json& param) = 0;
};

/// Holds the one back end. Without one, all that is passed on is dropped.
class SensorsDataController {
 public:
  PROPERTY static std::string SERVER_URL();
  PROPERTY static std::string CONFIG_URL();

  /// The back end never runs in its debug mode, whatever is asked for.
  static void Init(bool isdebug);
  PROPERTY static bool IsStarted();
  static void TrackEvent(const std::string& name, const Json& parm);
  static void SetProfile(const Json& parm);

 private:
  static inline Ref<ISensorsData> _instance;
};
