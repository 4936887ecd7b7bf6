/*
 * Closes the panel at once if it has no data, otherwise when its entrance is complete.
 */
#include "events/tower/panels/PPCAPreSuccPocket.h"

namespace PocketBuilding {

void PPCAPreSuccPocket::UiStart() {
  PopPanelPreSuccessBase::UiStart();
  if (!SuccData) DoUiExit();
}

void PPCAPreSuccPocket::UiOnEnterComplete() {
  PopPanelPreSuccessBase::UiOnEnterComplete();
  DoUiExit();
}

}  // namespace PocketBuilding
