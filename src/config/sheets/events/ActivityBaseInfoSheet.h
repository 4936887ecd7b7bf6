#pragma once
#include "config/RowSheet.h"

class ActivityBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  bool IsActive = false;
  bool AutoReward = false;
  std::string Prerequisite;  // a goal that must be complete
  std::string ParentActivityId;
  std::string NoticeTime;  // by the cycle: yyyyMMddHHmm, HHmm, d/HHmm, w/d/HHmm or day/HHmm
  std::string OpenTime;
  std::string CloseTime;
  std::string RewardTime;
  int CycleType = 0;          // a number of TimeCycleType
  int Period = 0;             // weeks, for a cycle of several
  std::string BaseDateTime;   // those are counted from here
  bool AllowOffline = false;  // runs without the server
  int DelayCloseTime = 0;     // in seconds
};

/// When each live event runs.
class ActivityBaseInfoSheet : public KeyedSheet<ActivityBaseInfoData, &ActivityBaseInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityBaseInfo";
  ActivityBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const ActivityBaseInfoData> GetActivityBaseInfoData(const std::string& ActivityId) const;
};
