#pragma once
#include "framework/SimpleSingleton.h"

/// Gathers the boosts that live events give to a starting level.
class LevelStartBoostBuffManager : public SimpleSingleton<LevelStartBoostBuffManager> {
 public:
  /// How often each of the live events' boosts applies. Those of several events add up.
  void RaiseBuff(const std::vector<int>& counts);
  /// Hands them to the level.
  void PushBuff();
  void Reset();

 private:
  std::vector<int> _pushRet;
};
