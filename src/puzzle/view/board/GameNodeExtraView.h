#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;
class PuzzleBoard;

/// Draws the lines between connected crackers.
class GameNodeExtraView {
 public:
  static constexpr const char* CRACKER_LINE_H_NAME = "CrackerLine_H";
  static constexpr const char* CRACKER_LINE_V_NAME = "CrackerLine_V";

  /// Draws a line between neighbouring crackers that have the same PresetGroupID.
  static void InitCrackerLine(PuzzleBoard& board);

 private:
  static void LineNeighbour(PuzzleBlockInstance& block, PuzzleDir dir);
  static void CreateCrackerLine(PuzzleBlockInstance& first, PuzzleBlockInstance& second, PuzzleDir dir);
};
