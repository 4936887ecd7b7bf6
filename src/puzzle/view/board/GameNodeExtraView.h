#pragma once

class PuzzleBoard;

/// What is drawn between pieces.
class GameNodeExtraView {
 public:
  static void InitCrackerLine(PuzzleBoard&) {}  // TODO: the fuses between crackers
};
