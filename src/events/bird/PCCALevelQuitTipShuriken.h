#pragma once
#include "puzzle/play/panels/LevelQuitTipHost.h"

/// The step that is lost when the level is given up.
class PCCALevelQuitTipShuriken : public LevelQuitTip {};
