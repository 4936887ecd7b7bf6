#pragma once

/// How the last level ended, as the home has heard it.
class PuzzleResultToConstruct : public Tracked {
 public:
  /// The first that holds is the one that the home reacts to.
  enum class Condition {
    SuccessWithPayMoney,
    SuccessWithPayCoin,
    SuccessLastMove,
    GetManyCoins,
    HasAmountMoves,
    ContinousSuccess,
    Success,
    Almost,
    OutofLife,
    ContinousFail,
    Fail,
    Max
  };

  /// At a level's start. Streaks and what was bought or used stay.
  void Reset();
  void AddUseItem(int itemId);
  void ClearUseItem();
  /// True when it has chosen a reaction as the home's start screenplay. Each result is asked about only once.
  bool CheckCondition();
  /// It is old news.
  void EndReactions() { _isAnswered = true; }

  bool IsSuccess = false;
  bool IsFail = false;
  std::string LastLevelFromAct;  // the live event that started it
  int ContinuousSuccessCount = 0;
  int ContinuousFailCount = 0;
  bool IsPaidCoin = false;
  bool IsPaidMoney = false;
  int MovesLeft = 0;
  bool GetManyCoin = false;
  int TargetCountLeft = 0;
  int RewardCoin = 0;  // what the running level has earned
  int BuyPlusFiveCount = 0;
  Table<int, int> UseItemDict;

 private:
  void FlagConditions();

  std::array<bool, 11> _conditions{};
  bool _isAnswered = false;
  std::string _lastReaction;
};
