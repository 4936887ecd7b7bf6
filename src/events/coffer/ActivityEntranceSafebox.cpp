#include "events/coffer/ActivityEntranceSafebox.h"

#include "events/ActivityManager.h"
#include "events/coffer/SafeboxActivity.h"

void ActivityEntranceSafebox::OnProcessTime() {
  const auto coffer = ActivityManager::Instance()->GetActivity<SafeboxActivity>(ActivityManager::SAFEBOX);
  FullGo->SetActive(coffer && coffer->IsFull());
  CloseTimeCountDownGo->SetActive(coffer && coffer->AcceptsGold());
  ActivityEntranceCallbackEntity::OnProcessTime();
}
