#include "events/seaside/ActivityEntranceSublineConstruct.h"

#include "config/ConfManager.h"
#include "config/sheets/events/ActivityContentInfoSheet.h"
#include "events/ActivityManager.h"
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
  const bool unlocks = ActIns() && ActIns()->CanUnlockOneOrMore();
  if (RedDotGo->Active() != unlocks) RedDotGo->SetActive(unlocks);
}

Ref<SublineConstructAct> ActivityEntranceSublineConstruct::ActIns() const {
  return ActivityManager::Instance()->GetActivity<SublineConstructAct>(_actId);
}

}  // namespace GameActivity
