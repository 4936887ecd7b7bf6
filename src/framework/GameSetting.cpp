#include "framework/GameSetting.h"

void GameSetting::OnEnabled() {
  gameConfig.InitFromUserData();
  gameConfig.FetchGameServerGeneralSettings();
}
