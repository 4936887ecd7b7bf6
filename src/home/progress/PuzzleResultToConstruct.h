#pragma once

/// How the last level ended, as the home has heard it.
class PuzzleResultToConstruct {
 public:
  // TODO: with all that the home reacts to.
  void Reset() {
    IsFail = false;
    RewardCoin = 0;
    LastLevelFromAct.clear();
  }
  // TODO: counts it.
  void AddUseItem(int) {}

  bool IsFail = false;  // TODO: set by the level's end, once the home reacts to it.
  int BuyPlusFiveCount = 0;
  int RewardCoin = 0;  // what the running level has earned
  std::string LastLevelFromAct;
};
