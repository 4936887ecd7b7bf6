#pragma once
#include "config/RowSheet.h"

class ActivityBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  bool IsActive = false;
  bool AutoReward = false;
  std::string Prerequisite;  // condition for taking part, for example "Level-Ge,9"
  std::string ParentActivityId;
  /// The format of these four times depends on CycleType. The values of TimeCycleType describe it.
  std::string NoticeTime;
  std::string OpenTime;
  std::string CloseTime;
  std::string RewardTime;
  int CycleType = 0;          // a value of TimeCycleType
  int Period = 0;             // weeks in a cycle, for TimeCycleType::MultipleWeekly
  std::string BaseDateTime;   // start of the first cycle, for TimeCycleType::MultipleWeekly
  bool AllowOffline = false;  // the event can run without the server
  int DelayCloseTime = 0;     // seconds that the event stays open when Prerequisite is no longer true
};

/// The conditions and times of each live event.
class ActivityBaseInfoSheet : public KeyedSheet<ActivityBaseInfoData, &ActivityBaseInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityBaseInfo";
  ActivityBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const ActivityBaseInfoData> GetActivityBaseInfoData(const std::string& ActivityId) const;
};
