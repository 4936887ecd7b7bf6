#pragma once

class ActivityBase;

/// All that the settling of a level needs to know. A won level is settled only behind its last bonus, so its result is
/// kept in the store from the last move on: a game that ends in between settles it at its next start.
struct LevelResult {
  static LevelResult OfRunningLevel();
  /// Its last bonus counts as skipped now.
  static LevelResult OfDecidedWin();
  /// Another save may have taken the place of the one that played. It gets nothing for the level.
  bool IsOfThisSave() const;
  void Keep() const;
  /// A won level still waits for its settling: nobody may take it for one that was cut off.
  static bool IsWinOpen();
  /// When that one was decided, if it is of this save.
  static std::optional<int> TimeOfOpenWin();
  /// The kept one, which is kept no longer; none when no win is open.
  static std::optional<LevelResult> Take();
  /// Live events hear of the win: those that stand now, and all others when they have come.
  void TellEvents() const;
  /// All that the others have heard.
  void TellAlone(ActivityBase& event) const;

  int PlayerLevel = 0;
  int DecidedAt = 0;     // set when it is first kept
  std::string Source;    // the live event that the level came from
  bool IsApart = false;  // it stands outside the row of levels, and raises nobody's
  bool GivesStar = false;
  bool HasCostMove = false;
  int RewardCoin = 0;
  int Rockets = 0;
  int LeftMoves = 0;
  int Score = 0;
  int Seconds = 0;
  int SpentGold = 0;
  int BuyPlusFiveCount = 0;
  bool IsFirstPlay = false;
  bool IsUsePreItem = false;
  bool IsUseLevelItem = false;
  std::vector<std::string> Unheard;  // the live events that have not heard of it yet
};
