#include "events/coffer/ActivityEntranceSafebox.h"

#include "events/ActivityManager.h"
#include "events/coffer/SafeboxActivity.h"

void ActivityEntranceSafebox::OnShow() {
  const auto coffer = ActivityManager::Instance()->GetActivity<SafeboxActivity>(ActivityManager::SAFEBOX);
  const bool isFull = coffer && coffer->IsFull();
  FullGo->SetActive(isFull);
  CloseTimeCountDownGo->SetActive(coffer && coffer->SafeboxOpen() && !isFull);
  ActivityEntranceCallbackEntity::OnShow();
}
