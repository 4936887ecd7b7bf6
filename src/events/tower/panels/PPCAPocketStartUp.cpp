/*
 * Connects the apply button to the switch to the tower's scene and, on each slow update, writes
 * the event's closing time into the countdown text.
 */
#include "events/tower/panels/PPCAPocketStartUp.h"

#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"

namespace PocketBuilding {

void PPCAPocketStartUp::UiStart() {
  PopPanelPureCSBase::UiStart();
  Click(ApplyButton, {this, &PPCAPocketStartUp::ApplyButtonAction});
}

void PPCAPocketStartUp::ApplyButtonAction() { ActivityUtil::SwitchScene("PocketBuildingScene"); }

void PPCAPocketStartUp::UiSlowUpdate() {
  PopPanelPureCSBase::UiSlowUpdate();
  static const std::string id = ActivityManager::POCKET_BUILDING;
  ActivityUtil::ActCloseTimeWriteTmp(id, CountDownTimeText);
}

}  // namespace PocketBuilding
