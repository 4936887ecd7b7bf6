#pragma once
#include "framework/SimpleSingleton.h"

/// Suggests a booster to a player who keeps losing.
class BoostTipsManager : public SimpleSingleton<BoostTipsManager> {
 public:
  // TODO: counts it, once there are boosters.
  void AddFailedTime() {}
  void Reset() { FailedTime = 0; }

  int FailedTime = 0;
};
