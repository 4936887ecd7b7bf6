#include "framework/platform/GameSetting.h"

void GameSetting::OnEnabled() { gameConfig.InitFromUserData(); }
