#pragma once

class BonusItemInfoData;
namespace Protocol {
class UserItem;
}

/// A reward as it is reported: how many the player gets of nine kinds of items.
class SensorRewardDatas {
 public:
  SensorRewardDatas() = default;
  explicit SensorRewardDatas(const std::vector<Protocol::UserItem>& items);
  SensorRewardDatas(const std::vector<Shared<const BonusItemInfoData>>& lines, int multiplier);
  /// Sets the count of an item. Counts aren't added: if a reward contains an item twice, only the second count is
  /// reported.
  void SetRewardDataCount(int itemId, int count);

  int coins = 0;
  int preitem1 = 0;
  int preitem2 = 0;
  int preitem3 = 0;
  int item1 = 0;
  int item2 = 0;
  int item3 = 0;
  int heart = 0;
  int unlimitheart = 0;  // minutes of infinite lives
};
