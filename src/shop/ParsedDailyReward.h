#pragma once
#include "config/sheets/items/BonusItemInfoSheet.h"

class DailyRewardData;

/// A week's plan of gifts, and for whom it is meant.
class ParsedDailyReward {
 public:
  using Rewards = std::vector<Shared<const BonusItemInfoData>>;

  static constexpr int WEEK_DAY_COUNT = 7;

  static ParsedDailyReward Parse(const DailyRewardData& row);
  /// Two lists with commas, paired by position.
  static Rewards ParseRewards(const std::string& itemIDStr, const std::string& quantityStr);

  bool Check(int lastLoginTime, int currentLevel) const;
  bool CheckNewPlayer(const std::string& typeName, int currentLevel) const;
  /// Draws a candidate for each slot. No item comes on two days running, where there is another.
  std::vector<int> GetRandomIndex() const;
  /// For each slot, of which the last may have none. The sheet may have lost candidates since they were drawn: it
  /// begins anew behind the last.
  Rewards GetRewards(const std::vector<int>& indexes) const;

  std::string name;
  std::vector<Rewards> possibleReward;  // a slot for each day, and one for what may come with the last

 private:
  bool FitsLevel(int level) const { return _levelMin <= level && level < _levelMax; }

  int _lastLoginTimeMin = 0;  // seconds of absence
  int _lastLoginTimeMax = 0;  // below 1: no bound
  int _levelMin = 0;
  int _levelMax = 0;  // left out
};
