#include "app/Today.h"

#include "events/ActivityManager.h"
#include "framework/clock/TimeUtility.h"
#include "home/scene/ConstructManager.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"
#include "shop/MailManager.h"
#include "shop/PayHelper.h"
#include "social/FacebookManager.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Construct::UserInfoManager;

namespace {

constexpr int EnoughForAnotherDevice = 60;  // seconds, in which it may have won a level

}  // namespace

void Today::Bring() {
  GameDataManager::Instance()->ResumeSync();
  if (!ConstructManager::Instance()->IsFinishLoading()) return;  // which brings the rest
  UserInfoManager::Instance()->CalculateTotalLoginDays();
  Tessel::Vesmer::PayHelper::Instance()->RefreshFromStore();
  MailManager::Instance()->FetchMail();
  ActivityManager::Instance()->RefreshRemoteActivityByTime();
  FacebookManager::Instance()->TryLoadFriendsDataAgain();
}

void Today::BringAfter(int seconds) {
  const bool isAnotherDay = UserInfoManager::Instance()->Info.LastLoginTime != TimeUtility::GetTimeStampDayStart();
  if (seconds >= EnoughForAnotherDevice) GameDataManager::Instance()->OnReturn();
  Bring();
  if (!ConstructManager::Instance()->IsInConstruct()) return;
  ActivityManager::Instance()->OnPreConstructEnter();
  ActivityManager::Instance()->UpdateAllActivity();
  if (isAnotherDay) PopPanelManager::Instance()->Greet();
}
