#pragma once
#include "config/RowSheet.h"

class ActivityEntranceInfoData : public TamberUtils::CSVData {
 public:
  std::string EntranceId;
  std::string IconPath;       // a prefab below Prefabs/UI/Entrance/
  float NextWakeTime = 0;     // seconds between two updates of the icon; 0: no updates
  std::string IconShowPlace;  // "Left", "Right" or "Level"
};

/// The icons that open the live events.
class ActivityEntranceInfoSheet : public KeyedSheet<ActivityEntranceInfoData, &ActivityEntranceInfoData::EntranceId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityEntranceInfo";
  ActivityEntranceInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const ActivityEntranceInfoData> GetActivityEntranceInfoData(const std::string& EntranceId) const;
};
