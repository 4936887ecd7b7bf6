#pragma once
#include "config/RowSheet.h"

class RandomLevelInfoData : public TamberUtils::CSVData {
 public:
  std::string LevelGroup;
  int LevelID = 0;
  std::string DifficultyArea;  // lowest and highest difficulty, for example "2-5"
  std::string ExceptTarget;    // targets that the level must not have, separated by "|"
};

/// Rules for choosing the random levels of a live event. Each row describes one level of a group.
class RandomLevelInfoSheet : public GroupedSheet<RandomLevelInfoData, &RandomLevelInfoData::LevelGroup> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/Levels/RandomLevelInfo";
  RandomLevelInfoSheet() : GroupedSheet(CONFIG_PATH, 16) {}

  RowGroup<RandomLevelInfoData> GetRandomLevelInfoDataList(const std::string& LevelGroup) const;
};
