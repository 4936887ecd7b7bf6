#pragma once
#include "services/reports/standard/IAnalytics.h"

namespace Tessel::Analytics {

/// Passes a standard event on to every service.
class AnalyticsHelper {
 public:
  static constexpr const char* PrefKeyPrefix = "TesselAnalytics_PrefsKey_";

  /// With checkFirst only once on this device.
  static void TrackEvent(EEvent eventKey, bool checkFirst = false);
  static void TrackRevenue(double IRRPrice, const std::string& productId, const std::string& payload);
};

}  // namespace Tessel::Analytics
