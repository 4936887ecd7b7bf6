#pragma once
#include "events/tower/PocketBuildingActivity.h"
#include "puzzle/play/panels/LevelPanelBases.h"

namespace PocketBuilding {

/// The bricks of a won level. Its entrance is the whole show, so it closes as soon as it has appeared.
class PPCAPreSuccPocket : public PopPanelPreSuccessBase<PocketBuildingPreSuccData> {
 public:
  void UiStart() override;
  void UiOnEnterComplete() override;
};

}  // namespace PocketBuilding
