#pragma once
#include "config/RowSheet.h"

class ActivityForceLocalInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  int Sn = 0;               // the number of the run
  std::string Condition;    // a goal that must be complete
  int DurationSeconds = 0;  // from the moment of joining
};

/// Runs of a live event that take place without the server.
class ActivityForceLocalInfoSheet
    : public GroupedSheet<ActivityForceLocalInfoData, &ActivityForceLocalInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityForceLocalInfo";
  ActivityForceLocalInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<ActivityForceLocalInfoData> GetActivityForceLocalInfoDataList(const std::string& ActivityId) const;
  /// Sorts the sheet's own list by the number of the run: all later callers see that order.
  RowGroup<ActivityForceLocalInfoData> GetSortedActivityForceLocalInfoDataList(const std::string& activityId) const;
};
