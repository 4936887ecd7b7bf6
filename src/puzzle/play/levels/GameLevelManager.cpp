#include "puzzle/play/levels/GameLevelManager.h"

// TODO: from the arrangement of the levels, once there is one.
int GameLevelManager::LevelCount() { return 0; }
