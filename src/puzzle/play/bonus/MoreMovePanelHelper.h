#pragma once

class BonusItemInfoData;

/// Functions for the panel "PanelMoreMoves", which offers more moves when a level has run out of them.
class MoreMovePanelHelper {
 public:
  static constexpr const char* MOVE_EFFECT_1 = "FX_Five_Move_Glow01";
  static constexpr const char* MOVE_EFFECT_2 = "FX_Five_Move_Glow02";
  static constexpr int MoveMoveReUseItemId = 5;  // item id of bought moves in analytics reports

  /// Adds moves that the player has bought, and the hammers and special pieces that were sold with them (`bonusId`).
  /// Then continues the level.
  static void AddMoveAndPlayOn(int move, int bonusId);
  /// Shows no video: adds the moves after the player has watched one, and continues the level.
  static void WatchADAddMoveAndPlayOn(int move);
  /// Adds the moves in five steps, each with an effect. Fewer than five moves are added in one step.
  static void AddMoveSteps(int move, Callback<void()> overAction);
  static bool ContainsBoardItems(int bonusId);
  /// Reports the lost level to analytics. Doesn't end the level: the caller does that.
  static void NotBuyAndLeaveGame();

 private:
  static Routine AddMove(int move, Callback<void()> overAction);
  static void UseItems(int bonusId, Callback<void()> endAction);
  /// Returns all items of a bonus. A super item (a bundle) is replaced by the items that it contains.
  static std::vector<int> ItemsOf(int bonusId);
  // These functions append each item as often as its quantity says.
  static void FetchItemsFromBonus(int bonusId, std::vector<int>& itemIds);
  static void GetAllItemIds(const BonusItemInfoData& line, std::vector<int>& itemIds);
  /// Gives the player one hammer.
  static void AddHammer();
  static Routine ContinueWhenMovesArrive(int move);
  static void AddMoveEndSetPuzzleContinuePlayOn();
};
