#pragma once
#include "events/tower/PocketBuildingActivity.h"
#include "puzzle/play/panels/LevelPanelBases.h"

namespace engine {
class Image;
class RichText;
class Sprite;
}  // namespace engine

namespace PocketBuilding {

/// Shown when a level starts: tells how many bricks a win will earn.
class PPCAPocketLevelStartTip : public PanelLevelStartTipBase<PocketBuildingLevelStartTipData> {
 public:
  void UiStart() override;
  void UiOnEnterComplete() override;

  Ref<RichText> TipMsgTmp;
  Ref<Image> TipCloverImage;
  std::vector<Asset<Sprite>> TipCloverSprites;
  float ShowIdleTime = 1;
};

}  // namespace PocketBuilding
