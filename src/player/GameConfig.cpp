#include "player/GameConfig.h"

#include "framework/platform/GameSetting.h"

/// The device's choice goes before the scene's. None is stored yet, which means that updates are shown.
void GameConfig::InitFromUserData() { GameSetting::Instance()->EnableLoadPatchAssets = true; }

/// No server answers yet, so what it says to every player stays as it was made.
void GameConfig::FetchGameServerGeneralSettings() {}
