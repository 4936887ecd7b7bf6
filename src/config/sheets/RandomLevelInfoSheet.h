#pragma once
#include "config/RowSheet.h"

class RandomLevelInfoData : public TamberUtils::CSVData {
 public:
  std::string LevelGroup;
  int LevelID = 0;
  std::string DifficultyArea;  // lowest and highest, such as "2-5"
  std::string ExceptTarget;    // targets by name, with "|" between
};

/// What the levels of a group are drawn from.
class RandomLevelInfoSheet : public GroupedSheet<RandomLevelInfoData, &RandomLevelInfoData::LevelGroup> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/Levels/RandomLevelInfo";
  RandomLevelInfoSheet() : GroupedSheet(CONFIG_PATH, 16) {}

  RowGroup<RandomLevelInfoData> GetRandomLevelInfoDataList(const std::string& LevelGroup) const;
};
