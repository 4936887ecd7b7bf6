#pragma once
#include "services/rating/IRateTrigger.h"

/// Raised when the player has paid for a quest. No code raises it yet.
class QuestTriggerRateEvent : public MarlowFramework::MarlowGameEvent {
 public:
  QuestTriggerRateEvent(int level, int totalCostTrophy) : level(level), totalCostTrophy(std::abs(totalCostTrophy)) {}

  int level, totalCostTrophy;
};

/// Disabled in this edition.
class QuestRateTrigger : public IRateTrigger {
 public:
  QuestRateTrigger();
  bool IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const override;

 private:
  bool _isEnable = false;
  int _conditionLevel = 0;
  int _conditionCostTrophy = 0;
};
