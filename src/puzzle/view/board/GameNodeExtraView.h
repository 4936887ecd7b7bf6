#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;
class PuzzleBoard;

/// What is drawn between pieces.
class GameNodeExtraView {
 public:
  static constexpr const char* CRACKER_LINE_H_NAME = "CrackerLine_H";
  static constexpr const char* CRACKER_LINE_V_NAME = "CrackerLine_V";

  /// Joins the crackers of each group.
  static void InitCrackerLine(PuzzleBoard& board);

 private:
  static void LineNeighbour(PuzzleBlockInstance& block, PuzzleDir dir);
  static void CreateCrackerLine(PuzzleBlockInstance& first, PuzzleBlockInstance& second, PuzzleDir dir);
};
