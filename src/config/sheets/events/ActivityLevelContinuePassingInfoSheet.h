#pragma once
#include "config/RowSheet.h"

class ActivityLevelContinuePassingInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  int StageId = 0;
  int LevelContiNum = 0;  // wins in a row that lead to the next stage
  /// Depends on the event: how often each boost is applied at the start of a level, or the energy of each kind of
  /// special piece.
  std::optional<std::vector<int>> BoostBuff;
  std::string ShowBuffImageType;
  std::string FailOption;  // effect of a lost level: "None", "Downgrade" or "Clear"
  int EnergyInit = 0;
  int EnergyTotal = 0;
  int EnergyReward = 0;
};

/// The stages of live events in which the player wins levels in a row.
class ActivityLevelContinuePassingInfoSheet
    : public GroupedSheet<ActivityLevelContinuePassingInfoData, &ActivityLevelContinuePassingInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityLevelContinuePassingInfo";
  ActivityLevelContinuePassingInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<ActivityLevelContinuePassingInfoData> GetActivityLevelContinuePassingInfoDataList(
      const std::string& ActivityId) const;
};
