#pragma once

class BonusItemInfoData;

/// What the panel calls that offers more moves for a level which has run out of them.
class MoreMovePanelHelper {
 public:
  static constexpr const char* MOVE_EFFECT_1 = "FX_Five_Move_Glow01";
  static constexpr const char* MOVE_EFFECT_2 = "FX_Five_Move_Glow02";
  static constexpr int MoveMoveReUseItemId = 5;  // as reports number a purchase of moves

  /// They are paid for. The bonus brings hammers and special pieces.
  static void AddMoveAndPlayOn(int move, int bonusId);
  static void WatchADAddMoveAndPlayOn(int move);
  /// They come in five pulses; fewer than five in one.
  static void AddMoveSteps(int move, Callback<void()> overAction);
  /// Whether special pieces come with the bonus.
  static bool BringsPieces(int bonusId);
  /// Only reports: the caller ends the level.
  static void NotBuyAndLeaveGame();

 private:
  static Routine AddMove(int move, Callback<void()> overAction);
  static void UseItems(int bonusId, Callback<void()> endAction);
  /// Each super item gives way to its own items.
  static std::vector<int> ItemsOf(int bonusId);
  // Both add to the list, each item as often as it comes.
  static void FetchItemsFromBonus(int bonusId, std::vector<int>& itemIds);
  static void GetAllItemIds(const BonusItemInfoData& line, std::vector<int>& itemIds);
  static void AddHammer();
  static Routine PlayOnWithFirstMoves(int move);
  static void AddMoveEndSetPuzzleContinuePlayOn();
};
