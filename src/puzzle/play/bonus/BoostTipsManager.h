#pragma once
#include "framework/SimpleSingleton.h"

/// Suggests a booster to a player who keeps losing. The panel before a level asks it.
class BoostTipsManager : public SimpleSingleton<BoostTipsManager> {
 public:
  void AddFailedTime();
  void Reset();
  bool CanShowTips() const;
  /// Its place, from 1, among the boosters that the player owns, or else among those that are unlocked: not its slot.
  /// -1 when all are locked. The next tip then has to wait.
  int GetRandomEnabledBoost();
  void UpdateCDTime();

  /// When the next tip may show at the earliest.
  PROPERTY int LastShowTipsTime() const;
  PROPERTY int ConfigFailedTimes() const;
  PROPERTY int ConfigLifeCount() const;
  PROPERTY int ConfigColdCD() const;

  int FailedTime = 0;
};
