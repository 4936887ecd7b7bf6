#pragma once
#include "shop/conditions/ICondition.h"

/// Checks the player's number of lives, but only once after the player has closed the panel for buying lives without a
/// purchase.
class LevelFailNoLifeAndCloseLifeBuyPanel : public ConditionBase {
 public:
  bool CheckCondition() override;
  void Reset();

  bool IsCloseLifeBuyPanelNoBuyLife = false;
};
