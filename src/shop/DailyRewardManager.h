#pragma once
#include "framework/SimpleSingleton.h"

namespace Protocol {
class ProtoDailyRewardData;
}

/// A gift for each day on which the player comes.
class DailyRewardManager : public SimpleSingleton<DailyRewardManager> {
 public:
  // TODO: with the daily reward.
  void InitDailyRewardConfig() {}
  bool CheckAndShowDailyReward() { return false; }
  void SetDailyRewardData(const Protocol::ProtoDailyRewardData&) {}
};
