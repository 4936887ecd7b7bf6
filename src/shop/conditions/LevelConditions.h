#pragma once
#include "shop/conditions/ICondition.h"

// Conditions that check the result of the last level. BuyPlusFiveCount, UseItemTypeCount and UseItemsCount are only
// true if the player has won the level.

class LevelContinuousWin : public ConditionBase {
 public:
  bool CheckCondition() override;
};

class LevelContinuousFail : public ConditionBase {
 public:
  bool CheckCondition() override;
};

/// Checks how often the player has bought more moves.
class BuyPlusFiveCount : public ConditionBase {
 public:
  bool CheckCondition() override;
};

/// Checks how many different items the player has used.
class UseItemTypeCount : public ConditionBase {
 public:
  bool CheckCondition() override;
};

/// Checks how often certain items were used. Each parameter is an item id and a count, such as "10001-2". Without
/// parameters, the condition is true after each won level.
class UseItemsCount : public ConditionBase {
 public:
  bool CheckCondition() override;
};
