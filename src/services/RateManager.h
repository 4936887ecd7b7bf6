#pragma once
#include "framework/SimpleSingleton.h"

// TODO: invites the player to rate the game.
class RateManager : public SimpleSingleton<RateManager> {
 public:
  bool IsTriggerRateScreenPlaySuccess = false;
};
