#pragma once
#include "config/RowSheet.h"

class ActivitySublineConstructData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  std::string AliasLevelName;
  int BonuesId = 0;           // bonus for winning the level
  std::string RepairGroupId;  // repair group that the player unlocks by winning
  bool NeedShowOnProgressBar = false;
};

/// The levels of live events that have their own levels and lives. The rows are in the order in which the levels are
/// played.
class ActivitySublineConstructSheet
    : public GroupedSheet<ActivitySublineConstructData, &ActivitySublineConstructData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivitySublineConstruct";
  ActivitySublineConstructSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<ActivitySublineConstructData> GetActivitySublineConstructDataList(const std::string& ActivityId) const;
};
