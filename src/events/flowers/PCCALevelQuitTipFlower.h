#pragma once
#include "puzzle/play/panels/LevelQuitTipHost.h"

/// Shows on the quit panel which flowers wither if the player gives the level up.
class PCCALevelQuitTipFlower : public LevelQuitTip {
 public:
  void Init() override;

  std::vector<Ref<SceneObject>> FlowerStageIcons;  // indexed by the streak's step
};
