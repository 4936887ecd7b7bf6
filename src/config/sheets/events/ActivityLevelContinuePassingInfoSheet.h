#pragma once
#include "config/RowSheet.h"

class ActivityLevelContinuePassingInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  int StageId = 0;
  int LevelContiNum = 0;                      // wins in a row until the next stage
  std::optional<std::vector<int>> BoostBuff;  // boosts, or the energy of eleven kinds of pieces
  std::string ShowBuffImageType;
  std::string FailOption;  // None, Downgrade or Clear
  int EnergyInit = 0;
  int EnergyTotal = 0;
  int EnergyReward = 0;
};

/// The stages of a winning streak.
class ActivityLevelContinuePassingInfoSheet
    : public GroupedSheet<ActivityLevelContinuePassingInfoData, &ActivityLevelContinuePassingInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityLevelContinuePassingInfo";
  ActivityLevelContinuePassingInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<ActivityLevelContinuePassingInfoData> GetActivityLevelContinuePassingInfoDataList(
      const std::string& ActivityId) const;
};
