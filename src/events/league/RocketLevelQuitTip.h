#pragma once
#include "puzzle/play/panels/LevelQuitTipHost.h"

namespace engine {
class TextGraphic;
}

class RocketLevelQuitTipData : public LevelQuitTipData {
 public:
  int RocketNum = 0;
};

/// Shows on the quit panel how many rockets the player loses by giving the level up.
class RocketLevelQuitTip : public LevelQuitTip {
 public:
  void Init() override;

  Ref<TextGraphic> CountTmp;
};
