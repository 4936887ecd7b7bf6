#include "player/GameConfig.h"

// Nothing is stored yet, and no server answers: every switch keeps the value of the build.
void GameConfig::InitFromUserData() {}

void GameConfig::FetchGameServerGeneralSettings() {}
