#pragma once
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;

/// Chooses where planes fly, and knows where those of the running level are flying now.
class PlaneUtility {
 public:
  /// The cells of the current region with their scores, in the region's order.
  using ScorePanel = Table<PuzzleBlockInstance*, int>;

  static constexpr int INVALID_BLOCK_SCORE = -1000000;
  static constexpr int TARGETING_BLOCK_SCORE = -10;
  static constexpr int USELESS_BLOCK_SCORE = INVALID_BLOCK_SCORE + 1;  // only when there is no other

  /// In the order of launch; fewer than count when the board has too few cells.
  static BlockList GetTargetBlock(PuzzleBoard& board, PuzzleBlockInstance& trigger, int count);
  static ScorePanel GetScorePanel(PuzzleBoard& board, PuzzleBlockInstance& trigger);

  /// A piece over several cells is marked in all of them.
  static void AddTargetingBlock(PuzzleBlockInstance& block);
  static void RemoveTargetingBlock(PuzzleBlockInstance& block);
  static BlockList GetAllTargetingBlock();
  static bool IsPlaneFlying();

 private:
  static ScorePanel InitScore(PuzzleBoard& board, PuzzleBlockInstance& trigger);
  static void CalculateScoreInFinalStage(ScorePanel& panel);
  static BlockList GetTopScoreBlocks(ScorePanel panel, int count);
};
