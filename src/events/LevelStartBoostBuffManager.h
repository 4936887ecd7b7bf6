#pragma once
#include "framework/SimpleSingleton.h"

/// Collects the boosts that live events give to a level when it starts.
class LevelStartBoostBuffManager : public SimpleSingleton<LevelStartBoostBuffManager> {
 public:
  /// Adds boosts. `counts`: how often each kind of boost is applied. The counts of several events add up.
  void RaiseBuff(const std::vector<int>& counts);
  /// Passes the collected boosts to the level, and clears them here.
  void PushBuff();
  void Reset();

 private:
  std::vector<int> _pushRet;
};
