#pragma once
#include "config/RowSheet.h"

class DailyRewardData : public TamberUtils::CSVData {
 public:
  std::string ConfigName;
  float LastLoginTimeMin = 0;  // hours of absence
  float LastLoginTimeMax = 0;  // left out, and 0 is no bound
  int LevelMin = 0;
  int LevelMax = 0;          // left out
  std::string ItemDay1;      // items to draw from, with commas between
  std::string QuantityDay1;  // one for each of them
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
  std::string ItemDay7B;  // a second draw on the last day
  std::string QuantityDay7B;
};

/// The seven days of login rewards, by absence and level.
class DailyRewardSheet : public KeyedSheet<DailyRewardData, &DailyRewardData::ConfigName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/DailyReward";
  DailyRewardSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const DailyRewardData> GetDailyRewardData(const std::string& ConfigName) const;
};
