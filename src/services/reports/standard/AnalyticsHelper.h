#pragma once
#include "services/reports/standard/IAnalytics.h"

namespace Tessel::Analytics {

/// Sends the standard events to all services.
class AnalyticsHelper {
 public:
  static constexpr const char* PrefKeyPrefix = "TesselAnalytics_PrefsKey_";

  /// If `checkFirst` is set, the event is only sent once on this device.
  static void TrackEvent(EEvent eventKey, bool checkFirst = false);
  static void TrackRevenue(double IRRPrice, const std::string& productId, const std::string& payload);
};

}  // namespace Tessel::Analytics
