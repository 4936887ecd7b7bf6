#pragma once
#include "services/rating/IRateTrigger.h"

/// The player has come home from a level that he won.
class LevelTriggerRateEvent : public MarlowFramework::MarlowGameEvent {
 public:
  LevelTriggerRateEvent(int level, int life) : level(level), life(life) {}

  int level, life;
};

/// Whether a won level is far enough on to ask for a rating.
class LevelRateTrigger : public IRateTrigger {
 public:
  LevelRateTrigger();
  bool IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const override;

 private:
  int _conditionLevel = 0;
  int _conditionLife = 0;  // for scripts; no rule asks for it
};
