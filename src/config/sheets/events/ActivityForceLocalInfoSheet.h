#pragma once
#include "config/RowSheet.h"

class ActivityForceLocalInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  int Sn = 0;               // number of the period; a live event can take place several times
  std::string Condition;    // condition for taking part, for example "Level-Ge,9"
  int DurationSeconds = 0;  // counted from the moment when the player joins
};

/// The periods in which a live event takes place without the server.
class ActivityForceLocalInfoSheet
    : public GroupedSheet<ActivityForceLocalInfoData, &ActivityForceLocalInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityForceLocalInfo";
  ActivityForceLocalInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<ActivityForceLocalInfoData> GetActivityForceLocalInfoDataList(const std::string& ActivityId) const;
  /// Sorts the sheet's own list by the number of the period, and returns it. All later callers see the new order.
  RowGroup<ActivityForceLocalInfoData> GetSortedActivityForceLocalInfoDataList(const std::string& activityId) const;
};
