#pragma once
#include "puzzle/play/panels/LevelQuitTipHost.h"

namespace engine {
class TextGraphic;
}

class RocketLevelQuitTipData : public LevelQuitTipData {
 public:
  int RocketNum = 0;
};

/// The rockets that are lost when the level is given up.
class RocketLevelQuitTip : public LevelQuitTip {
 public:
  void Init() override;

  Ref<TextGraphic> CountTmp;
};
