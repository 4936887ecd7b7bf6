#pragma once
#include "config/RowSheet.h"

class ActivitySublineConstructData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  std::string AliasLevelName;
  int BonuesId = 0;           // the bonus for winning it
  std::string RepairGroupId;  // what that unlocks
  bool NeedShowOnProgressBar = false;
};

/// The levels of a side-line construction, in their order.
class ActivitySublineConstructSheet
    : public GroupedSheet<ActivitySublineConstructData, &ActivitySublineConstructData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivitySublineConstruct";
  ActivitySublineConstructSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<ActivitySublineConstructData> GetActivitySublineConstructDataList(const std::string& ActivityId) const;
};
