#pragma once
#include "config/sheets/items/BonusItemInfoSheet.h"

class DailyRewardData;

/// A plan for the daily rewards of one week, and the conditions for using it.
class ParsedDailyReward {
 public:
  using Rewards = std::vector<Shared<const BonusItemInfoData>>;

  static constexpr int WEEK_DAY_COUNT = 7;

  static ParsedDailyReward Parse(const DailyRewardData& row);
  /// Both texts are lists with commas. Each item belongs to the quantity at the same position.
  static Rewards ParseRewards(const std::string& itemIDStr, const std::string& quantityStr);

  bool Check(int lastLoginTime, int currentLevel) const;
  bool CheckNewPlayer(const std::string& typeName, int currentLevel) const;
  /// Draws one reward for each slot, and returns their indexes. Avoids the same item on two consecutive days, if
  /// possible.
  std::vector<int> GetRandomIndex() const;
  /// Returns the rewards with these indexes. The slot for an additional reward on the last day can be empty. If the
  /// sheet has fewer rewards now than when the indexes were drawn, they wrap around.
  Rewards GetRewards(const std::vector<int>& indexes) const;

  std::string name;
  /// One slot for each day, and one for an additional reward on the last day.
  std::vector<Rewards> possibleReward;

 private:
  bool FitsLevel(int level) const { return _levelMin <= level && level < _levelMax; }

  int _lastLoginTimeMin = 0;  // in seconds since the last login
  int _lastLoginTimeMax = 0;  // exclusive; below 1: no limit
  int _levelMin = 0;
  int _levelMax = 0;  // exclusive
};
