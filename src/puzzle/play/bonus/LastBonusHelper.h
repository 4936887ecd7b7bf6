#pragma once

class PuzzleBlockInstance;
class PuzzleBoard;

/// Turns the moves that a won level has left into special pieces and coins.
class LastBonusHelper {
 public:
  static Routine DoLastBonus(PuzzleBoard* currentBoard, Callback<void(PuzzleBlockInstance*)> generateNode);
  // TODO: true while the bonus sets off what is on the board.
  static bool CanMergedItemPop() { return false; }
};
