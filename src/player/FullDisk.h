#pragma once

/// Tells the player when his phone has no room left for his progress.
class FullDisk {
 public:
  /// Once, as soon as he is at home and nobody speaks.
  static void Watch();
  /// What he is asked before he leaves the game.
  static std::string QuitQuestion();
};
