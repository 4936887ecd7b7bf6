#pragma once
#include "framework/SimpleSingleton.h"

/// Guides a new player.
class TutorialManager : public SimpleSingleton<TutorialManager> {
 public:
  // TODO: with the tutorials.
  void Reset() {}
  bool CheatStartTutorial(int) { return false; }
  static bool IsTutorialRunning();
};
