#include "events/courtyard/ConstructStartLevelDataInitBehavior.h"

#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/courtyard/ConstructConfigurableActivity.h"

void ConstructStartLevelDataInitBehavior::OnWake() {
  _activityId = ConstructActivityConfiger::GetActId();
  const auto event = ActivityManager::Instance()->GetActivity<ConstructConfigurableActivity>(_activityId);
  const bool isDouble = event && event->IsDoubleActOpen();
  for (const auto& label : AddCoinNumText) Show(label, event ? event->GetAddTokenValue() : 0);
  for (const auto& node : {CountDownGo, DoubleNode}) node->SetActive(isDouble);
  SingleNode->SetActive(!isDouble);
}

void ConstructStartLevelDataInitBehavior::OnFrame() {
  if (_secondTicker.TickedSinceLastCall()) ActivityUtil::ActCloseTimeWriteTmp(_activityId, CountDownText);
}
