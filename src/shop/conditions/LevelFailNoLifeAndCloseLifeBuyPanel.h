#pragma once
#include "shop/conditions/ICondition.h"

/// The player has just left the panel of lives without buying, and has so many. Holds once.
class LevelFailNoLifeAndCloseLifeBuyPanel : public ConditionBase {
 public:
  bool CheckCondition() override;
  void Reset();

  bool IsCloseLifeBuyPanelNoBuyLife = false;
};
