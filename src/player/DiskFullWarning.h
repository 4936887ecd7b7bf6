#pragma once

/// Warns the player if the disk is too full to save progress.
class DiskFullWarning {
 public:
  /// Starts watching the disk. Warns once, as soon as the player is in the home scene and nothing else needs attention.
  static void Watch();
  /// Returns the text id of the question that the player is asked before quitting the game. If the disk is full, the
  /// question contains a warning.
  static std::string QuitQuestionId();
};
