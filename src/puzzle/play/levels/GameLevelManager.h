#pragma once
#include "framework/SimpleSingleton.h"

struct LevelArrangeItem {
  std::string LevelName;
  int LevelVersion = 0;
};

class GameLevelManager : public SimpleSingleton<GameLevelManager> {
 public:
  PROPERTY static int LevelCount();
  // TODO: of the current level, once there are levels.
  Shared<LevelArrangeItem> GetLevelArrangeItem() { return nullptr; }
  static std::string GetLevelType() { return "normal"; }

  static inline std::string LevelFromActivity;
};
