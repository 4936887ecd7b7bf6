#pragma once
#include "config/RowSheet.h"

class ActivityFailConditionInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  std::string ExtraObj;
  int BornNum = 0;  // lives at the start
  int MaxNum = 0;
  std::string FailCondition;  // an operator and a number, such as Le,0
  std::string FailResult;     // Reload or Retain
  std::string RecoverType;    // Disposable, Continues or RefreshEveryDay
  std::string RecoverTime;    // count|seconds|most
  std::string RecoverPrice;   // Gold|price|purchases
};

/// The lives of a live event: when it fails, and how the player recovers.
class ActivityFailConditionInfoSheet
    : public KeyedSheet<ActivityFailConditionInfoData, &ActivityFailConditionInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityFailConditionInfo";
  ActivityFailConditionInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const ActivityFailConditionInfoData> GetActivityFailConditionInfoData(const std::string& ActivityId) const;
};
