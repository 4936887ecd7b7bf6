#pragma once
#include "config/RowSheet.h"

class ActivityEntranceInfoData : public TamberUtils::CSVData {
 public:
  std::string EntranceId;
  std::string IconPath;       // a template below Prefabs/UI/Entrance/
  float NextWakeTime = 0;     // 0 for never
  std::string IconShowPlace;  // Left, Right or Level
};

/// The icons that lead to live events.
class ActivityEntranceInfoSheet : public KeyedSheet<ActivityEntranceInfoData, &ActivityEntranceInfoData::EntranceId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityEntranceInfo";
  ActivityEntranceInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const ActivityEntranceInfoData> GetActivityEntranceInfoData(const std::string& EntranceId) const;
};
