#pragma once
#include "framework/SimpleSingleton.h"

/// Suggests a booster after several failures. The panel "StartLevel" shows the suggestion.
class BoostTipsManager : public SimpleSingleton<BoostTipsManager> {
 public:
  void AddFailedTime();
  void Reset();
  bool CanShowTips() const;
  /// Chooses the booster to suggest, and starts the wait before the next suggestion. Returns the booster's position in
  /// a list, counted from 1. If the player owns the booster, the list contains the unlocked boosters that the player
  /// owns, otherwise all unlocked boosters. Returns -1 if all boosters are locked.
  int GetRandomEnabledBoost();
  void UpdateCDTime();

  /// Returns the time from which the next suggestion may be shown, in seconds.
  PROPERTY int LastShowTipsTime() const;
  PROPERTY int ConfigFailedTimes() const;
  PROPERTY int ConfigLifeCount() const;
  PROPERTY int ConfigColdCD() const;

  int FailedTime = 0;
};
