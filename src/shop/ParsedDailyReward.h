#pragma once
#include "config/sheets/items/BonusItemInfoSheet.h"

class DailyRewardData;

/// The possible daily rewards of one week, and the conditions under which a player gets this plan.
class ParsedDailyReward {
 public:
  using Rewards = std::vector<Shared<const BonusItemInfoData>>;

  static constexpr int WEEK_DAY_COUNT = 7;

  static ParsedDailyReward Parse(const DailyRewardData& row);
  /// Both texts are comma-separated lists. Each item belongs to the quantity at the same position.
  static Rewards ParseRewards(const std::string& itemIDStr, const std::string& quantityStr);

  /// `lastLoginTime` is the number of seconds since the last login.
  bool Check(int lastLoginTime, int currentLevel) const;
  bool CheckNewPlayer(const std::string& planName, int currentLevel) const;
  /// Chooses a random reward for each slot, and returns the indexes of these rewards. Avoids the same item on two
  /// consecutive days, if possible.
  std::vector<int> GetRandomIndex() const;
  /// Returns the rewards with these indexes. The last slot, for a second reward on the last day, can be empty. An index
  /// can be too large if an update has removed rewards from the config sheet. It then wraps around.
  Rewards GetRewards(const std::vector<int>& indexes) const;

  std::string name;
  /// One slot for each day, and one for an additional reward on the last day.
  std::vector<Rewards> possibleReward;

 private:
  bool FitsLevel(int level) const { return _levelMin <= level && level < _levelMax; }

  int _lastLoginTimeMin = 0;  // minimum number of seconds since the last login
  int _lastLoginTimeMax = 0;  // the seconds since the last login must be less than this; 0 or less: no limit
  int _levelMin = 0;
  int _levelMax = 0;  // the player's level must be below this
};
