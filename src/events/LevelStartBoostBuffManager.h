#pragma once
#include "framework/SimpleSingleton.h"

/// Gathers the boosts that live events give to a starting level.
class LevelStartBoostBuffManager : public SimpleSingleton<LevelStartBoostBuffManager> {
 public:
  // TODO: empty the list, and hand it to the level's boosts, once there are live events.
  void Reset() {}
  void PushBuff() {}
};
