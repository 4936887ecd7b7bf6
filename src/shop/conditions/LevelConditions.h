#pragma once
#include "shop/conditions/ICondition.h"

// What the last level has left behind. A lost one counts only for the first two.

class LevelContinuousWin : public ConditionBase {
 public:
  bool CheckCondition() override;
};

class LevelContinuousFail : public ConditionBase {
 public:
  bool CheckCondition() override;
};

/// Moves were bought so often.
class BuyPlusFiveCount : public ConditionBase {
 public:
  bool CheckCondition() override;
};

/// So many different items were used.
class UseItemTypeCount : public ConditionBase {
 public:
  bool CheckCondition() override;
};

/// Each of its parameters, an item and a count ("10001-2"), fits what was used. Without any, every won level does.
class UseItemsCount : public ConditionBase {
 public:
  bool CheckCondition() override;
};
