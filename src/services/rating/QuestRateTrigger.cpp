#include "services/rating/QuestRateTrigger.h"

#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"

QuestRateTrigger::QuestRateTrigger() {
  auto settings = ConfManager::Instance()->LoadKeyValueInfoSheet();
  if (!settings) return;
  _conditionLevel = settings->GetIntOrDefault("commentCondtLv1");
  _conditionCostTrophy = settings->GetIntOrDefault("commentCondtPt");
}

bool QuestRateTrigger::IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const {
  auto* paid = dynamic_cast<const QuestTriggerRateEvent*>(&e);
  return _isEnable && paid && paid->level > _conditionLevel && paid->totalCostTrophy > _conditionCostTrophy;
}
