#pragma once

/// What must hold whenever the running level waits for the player. Asking changes nothing.
class PuzzleBoardCheck {
 public:
  /// A line for each thing that does not; empty when all is well.
  static std::string Faults();
};
