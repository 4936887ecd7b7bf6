#pragma once

/// The result of the last level. In the home scene, characters react to it, and some offers depend on it.
class PuzzleResultToConstruct : public Tracked {
 public:
  /// In order of priority: the home scene only reacts to the first condition that is true.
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

  /// Resets the result of the last level. Keeps the streaks, the used items and the number of bought moves.
  void Reset();
  void AddUseItem(int itemId);
  void ClearUseItem();
  /// Chooses a reaction to the last level, and sets it as the start screenplay of the home scene. Returns false if
  /// there is no reaction. Each level gets only one reaction, so later calls return false.
  bool CheckCondition();
  /// Makes CheckCondition() return false until the next Reset(). Call this when the last level is too long ago for a
  /// reaction.
  void SuppressReactions() { _hasReacted = true; }

  bool IsSuccess = false;
  bool IsFail = false;
  std::string LastLevelFromAct;  // the live event that started the level; empty for normal levels
  int ContinuousSuccessCount = 0;
  int ContinuousFailCount = 0;
  bool IsPaidCoin = false;
  bool IsPaidMoney = false;
  int MovesLeft = 0;
  bool GetManyCoin = false;
  int TargetCountLeft = 0;
  int RewardCoin = 0;  // gold that the player has earned in the current level
  int BuyPlusFiveCount = 0;
  Table<int, int> UseItemDict;

 private:
  void RecordMetConditions();

  std::array<bool, 11> _conditions{};
  bool _hasReacted = false;
  std::string _lastReaction;
};
