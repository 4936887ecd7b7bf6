#include "app/GameRefresh.h"

#include "clock/TimeUtility.h"
#include "events/ActivityManager.h"
#include "home/scene/ConstructManager.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"
#include "shop/MailManager.h"
#include "shop/PayHelper.h"
#include "social/FacebookManager.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Construct::UserInfoManager;

namespace {

// After so many seconds in the background, the game logs in again: the player may have won a level on another device.
constexpr int SecondsUntilNewLogin = 60;
// Minimum seconds between two requests for news from the server. Some players switch between apps very often, for
// example during a chat.
constexpr int MinSecondsBetweenRequests = 10;

/// Resumes an interrupted login, and updates the login days and the purchases. Returns false while the game is loading,
/// because loading includes these updates.
bool UpdateLoginAndPurchases() {
  GameDataManager::Instance()->ResumeSync();
  if (!ConstructManager::Instance()->IsFinishLoading()) return false;
  UserInfoManager::Instance()->CalculateTotalLoginDays();
  Tessel::Vesmer::PayHelper::Instance()->RefreshFromStore();
  return true;
}

void AskForNews() {
  MailManager::Instance()->FetchMail();
  ActivityManager::Instance()->RefreshRemoteActivityByTime();
  FacebookManager::Instance()->RequestFriendLevelsAndLives();
  FacebookManager::Instance()->TryLoadFriendsDataAgain();
}

}  // namespace

void GameRefresh::RefreshAtHome() {
  if (UpdateLoginAndPurchases()) AskForNews();
}

void GameRefresh::RefreshAfterPause(int seconds) {
  static int asked = 0;
  const int now = TimeUtility::GetTimeStamp();
  const bool isAnotherDay = UserInfoManager::Instance()->Info.LastLoginTime != TimeUtility::GetTimeStampDayStart();
  if (seconds >= SecondsUntilNewLogin) GameDataManager::Instance()->OnAppResumed();
  if (UpdateLoginAndPurchases() && std::abs(now - asked) >= MinSecondsBetweenRequests) {
    asked = now;
    AskForNews();
  }
  if (!ConstructManager::Instance()->IsInConstruct()) return;
  ActivityManager::Instance()->OnPreConstructEnter();
  ActivityManager::Instance()->UpdateAllActivity();
  if (isAnotherDay) PopPanelManager::Instance()->StartHomePopUps();
}
