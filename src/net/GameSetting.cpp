#include "net/GameSetting.h"

void GameSetting::OnEnabled() { gameConfig.InitFromUserData(); }
