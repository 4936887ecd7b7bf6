#pragma once
#include "services/reports/AnalysisConstant.h"

// TODO: with the reports.
class UPTraceAnalysisManager {
 public:
  static void TrackCurrencyChange(const std::string&, AnalysisConstant::ECoinType, int, int, bool) {}
  static void TrackItemChange(const std::string&, int, int, int, bool) {}
  static void TrackEventGetLife(const std::string&, int, bool) {}
};
