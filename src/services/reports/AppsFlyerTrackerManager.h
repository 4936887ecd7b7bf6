#pragma once
#include "services/reports/AnalysisConstant.h"

// TODO: with the reports.
class AppsFlyerTrackerManager {
 public:
  static void TrackAFCurrencyChange(const std::string&, AnalysisConstant::ECoinType, int, int, bool) {}
  static void TrackAFItemChange(const std::string&, int, int, int, bool) {}
  static void TrackAFEventGetLife(const std::string&, int, bool) {}
};
