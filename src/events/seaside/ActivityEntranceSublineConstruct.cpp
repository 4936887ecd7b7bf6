#include "events/seaside/ActivityEntranceSublineConstruct.h"

#include "config/ConfManager.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "events/seaside/SublineConstructAct.h"

namespace GameActivity {

void ActivityEntranceSublineConstruct::OnShow() {
  ActivityEntranceCallbackEntity::OnShow();
  const auto row = ConfManager::Instance()->LoadActivityContentInfoSheet()->First(
      [this](const ActivityContentInfoData& row) { return std::ranges::count(row.EntranceIds, EntranceId) > 0; });
  _actId = row ? row->ActivityId : "";
}

void ActivityEntranceSublineConstruct::OnWakeUp() {
  ActivityEntranceCallbackEntity::OnWakeUp();
  const auto event = ActIns();
  const bool hasNews = event && ShouldShowRedDot(*event);
  if (RedDotGo->Active() != hasNews) RedDotGo->SetActive(hasNews);
}

bool ActivityEntranceSublineConstruct::ShouldShowRedDot(SublineConstructAct& event) const {
  return event.CanUnlockOneOrMore();
}

bool LevelEntranceSublineConstruct::ShouldShowRedDot(SublineConstructAct& event) const {
  return event.LifeCount() >= 5 && !event.IsLevelFinish();
}

Ref<SublineConstructAct> ActivityEntranceSublineConstruct::ActIns() const { return SublineConstructAct::Find(_actId); }

}  // namespace GameActivity
