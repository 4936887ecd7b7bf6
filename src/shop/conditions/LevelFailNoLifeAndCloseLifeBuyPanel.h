#pragma once
#include "shop/conditions/ICondition.h"

/// Checks the number of lives after the player has closed the panel for buying lives, but has not bought any. Can only
/// be true once each time the panel is closed.
class LevelFailNoLifeAndCloseLifeBuyPanel : public ConditionBase {
 public:
  /// Checks the condition, and then resets it.
  bool CheckCondition() override;
  void Reset();

  bool IsCloseLifeBuyPanelNoBuyLife = false;
};
