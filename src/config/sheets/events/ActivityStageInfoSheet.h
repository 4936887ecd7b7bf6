/*
 * Describes the stages of live events. Rows are grouped by event id, so one event can have
 * several.
 */
#pragma once
#include "config/RowSheet.h"

class ActivityStageInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  // Not part of the key: the getter returns the event's group, and the caller picks the stage from
  // it.
  int StageId = 0;
  std::string GoalList;
  std::string RewardPackageId;  // bonus id, or empty
};

/// The stages of each live event.
class ActivityStageInfoSheet : public GroupedSheet<ActivityStageInfoData, &ActivityStageInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityStageInfo";
  ActivityStageInfoSheet() : GroupedSheet(CONFIG_PATH, 32) {}

  RowGroup<ActivityStageInfoData> GetActivityStageInfoDataList(const std::string& ActivityId) const;
};
