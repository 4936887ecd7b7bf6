#pragma once
#include "services/rating/IRateTrigger.h"

/// The player has returned to the home scene after a win.
class LevelTriggerRateEvent : public MarlowFramework::MarlowGameEvent {
 public:
  LevelTriggerRateEvent(int level, int life) : level(level), life(life) {}

  int level, life;
};

/// Decides after a win whether the player is asked to rate the game. The won level must be high enough.
class LevelRateTrigger : public IRateTrigger {
 public:
  LevelRateTrigger();
  bool IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const override;

 private:
  int _conditionLevel = 0;
  int _conditionLife = 0;  // not checked here; only for scripts
};
