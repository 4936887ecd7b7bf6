#pragma once
#include "framework/SimpleSingleton.h"

class GameLevelManager : public SimpleSingleton<GameLevelManager> {
 public:
  PROPERTY static int LevelCount();
};
