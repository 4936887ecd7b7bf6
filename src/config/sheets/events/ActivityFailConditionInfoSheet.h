#pragma once
#include "config/RowSheet.h"

class ActivityFailConditionInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  std::string ExtraObj;
  int BornNum = 0;  // lives at the start
  int MaxNum = 0;
  std::string FailCondition;  // operator and number; "Le,0": the player fails at 0 lives
  std::string FailResult;     // "Reload": starts again from the beginning; "Retain": keeps the progress
  std::string RecoverType;    // "Disposable", "Continues" or "RefreshEveryDay"
  std::string RecoverTime;    // "3|1800|5": 3 more lives after 1800 seconds, but at most 5
  std::string RecoverPrice;   // "Gold|300|3": 300 gold buy 3 lives
};

/// The lives in a live event: when the player fails, and how the player gets new lives.
class ActivityFailConditionInfoSheet
    : public KeyedSheet<ActivityFailConditionInfoData, &ActivityFailConditionInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityFailConditionInfo";
  ActivityFailConditionInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const ActivityFailConditionInfoData> GetActivityFailConditionInfoData(const std::string& ActivityId) const;
};
