#pragma once

/// Looks for errors on the board while the level waits for the player's move. Changes nothing.
class PuzzleBoardCheck {
 public:
  /// Returns one line for each cell, piece or target with an error. Returns an empty text if everything is correct.
  static std::string DescribeFaults();
};
