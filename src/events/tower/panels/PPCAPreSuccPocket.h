#pragma once
#include "events/tower/PocketBuildingActivity.h"
#include "puzzle/play/panels/LevelPanelBases.h"

namespace PocketBuilding {

/// Shows the bricks earned by a won level. Closes as soon as its entrance animation ends, because that animation shows
/// everything.
class PPCAPreSuccPocket : public PopPanelPreSuccessBase<PocketBuildingPreSuccData> {
 public:
  void UiStart() override;
  void UiOnEnterComplete() override;
};

}  // namespace PocketBuilding
