#pragma once
#include "services/rating/IRateTrigger.h"

/// A quest was paid for. No room raises it yet.
class QuestTriggerRateEvent : public MarlowFramework::MarlowGameEvent {
 public:
  QuestTriggerRateEvent(int level, int totalCostTrophy) : level(level), totalCostTrophy(std::abs(totalCostTrophy)) {}

  int level, totalCostTrophy;
};

/// Stands disabled in this edition.
class QuestRateTrigger : public IRateTrigger {
 public:
  QuestRateTrigger();
  bool IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const override;

 private:
  bool _isEnable = false;
  int _conditionLevel = 0;
  int _conditionCostTrophy = 0;
};
