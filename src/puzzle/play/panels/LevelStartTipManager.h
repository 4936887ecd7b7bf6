#pragma once
#include "framework/SimpleSingleton.h"

/// What live events have to say when a level starts.
class LevelStartTipManager : public SimpleSingleton<LevelStartTipManager> {
 public:
  // TODO: forget the tips, and show them one by one.
  void ResetTips() {}
  void OpenTipPanel() {}
};
