#pragma once
#include "puzzle/play/panels/LevelQuitTipHost.h"

/// The flowers that wither when the level is given up.
class PCCALevelQuitTipFlower : public LevelQuitTip {
 public:
  void Init() override;

  std::vector<Ref<SceneObject>> FlowerStageIcons;  // by the flowers' level
};
