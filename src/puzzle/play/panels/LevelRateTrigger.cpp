#include "puzzle/play/panels/LevelRateTrigger.h"

#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"

LevelRateTrigger::LevelRateTrigger() {
  auto settings = ConfManager::Instance()->LoadKeyValueInfoSheet();
  _conditionLevel = settings->GetIntOrDefault("commentCondtLv2");
  _conditionLife = settings->GetIntOrDefault("commentCondtLf");
}

bool LevelRateTrigger::IsCanTriggerRate(const MarlowFramework::MarlowGameEvent& e) const {
  auto* won = dynamic_cast<const LevelTriggerRateEvent*>(&e);
  return won && won->level > _conditionLevel;
}
