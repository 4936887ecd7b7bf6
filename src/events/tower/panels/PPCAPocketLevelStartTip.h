#pragma once
#include "events/tower/PocketBuildingActivity.h"
#include "puzzle/play/panels/LevelPanelBases.h"

namespace engine {
class Image;
class RichText;
class Sprite;
}  // namespace engine

namespace PocketBuilding {

/// Tells at a level's start what winning it will bring.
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
