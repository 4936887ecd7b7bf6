#pragma once

/// Looks for errors on the board while the level waits for the player's move. Changes nothing.
class PuzzleBoardCheck {
 public:
  /// Returns one line for each error, or an empty text.
  static std::string DescribeFaults();
};
