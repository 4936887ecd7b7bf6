#pragma once

/// Guides a new player.
class TutorialManager {
 public:
  static bool IsTutorialRunning();
};
