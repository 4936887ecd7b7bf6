#pragma once
#include "config/RowSheet.h"

class DailyRewardData : public TamberUtils::CSVData {
 public:
  std::string ConfigName;
  float LastLoginTimeMin = 0;  // minimum hours since the last login
  float LastLoginTimeMax = 0;  // the hours must be below this; 0: no limit
  int LevelMin = 0;
  int LevelMax = 0;          // the player's level must be below this
  std::string ItemDay1;      // item ids separated by commas; one is chosen at random
  std::string QuantityDay1;  // quantity of each item
  std::string ItemDay2;
  std::string QuantityDay2;
  std::string ItemDay3;
  std::string QuantityDay3;
  std::string ItemDay4;
  std::string QuantityDay4;
  std::string ItemDay5;
  std::string QuantityDay5;
  std::string ItemDay6;
  std::string QuantityDay6;
  std::string ItemDay7;
  std::string QuantityDay7;
  std::string ItemDay7B;  // the last day has a second item, chosen in the same way
  std::string QuantityDay7B;
};

/// Daily rewards for a week. The row is chosen by the time since the last login and by the player's level.
class DailyRewardSheet : public KeyedSheet<DailyRewardData, &DailyRewardData::ConfigName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/DailyReward";
  DailyRewardSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const DailyRewardData> GetDailyRewardData(const std::string& ConfigName) const;
};
