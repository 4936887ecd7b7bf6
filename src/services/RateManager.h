#pragma once
#include "framework/MarlowGameEvent.h"
#include "framework/SimpleSingleton.h"

/// The player has come home from a level that he won.
class LevelTriggerRateEvent : public MarlowFramework::MarlowGameEvent {
 public:
  LevelTriggerRateEvent(int level, int life) : level(level), life(life) {}

  int level, life;
};

// TODO: invites the player to rate the game.
class RateManager : public SimpleSingleton<RateManager> {
 public:
  bool IsTriggerRateScreenPlaySuccess = false;
};
