#include "content/start/LoginManager.h"

#include "net/GameSetting.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"
#include "services/ads/AdHelper.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "services/reports/Trackers.h"
#include "social/FacebookManager.h"

using Tessel::Construct::UserInfoManager;

void LoginManager::Login() {
  IsDownloading = true;
  // Ask the game server only now, because an update may have changed its address.
  GameSetting::GetGameConfig().FetchGameServerGeneralSettings();
  FacebookManager::Instance()->FbInit();
  GameDataManager::Instance()->FetchUserData({this, &LoginManager::FinishDownloading});
}

void LoginManager::FinishDownloading(Shared<const Protocol::LoginResponse>) {
  IsDownloading = false;  // set this first: the loading screen waits for it, and the code below may throw
  AdHelper::ReportEvent("ad_login", {});
  Trackers::ClickIconEnterApp();
  UserInfoManager::Instance()->LocalUserData.ReCalculateCurrentDayLoginTimes();
  UserInfoManager::Instance()->CalculateTotalLoginDays();
  SensorsAnalysisManager::Instance()->DMUserDataFetchFinishDownloading();
  SensorsAnalysisManager::Instance()->SendBasicInfo();
}
