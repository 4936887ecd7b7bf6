#pragma once
#include "puzzle/play/panels/LevelQuitTipHost.h"

/// Warns on the quit panel that the bird event loses progress if the player gives the level up.
class PCCALevelQuitTipShuriken : public LevelQuitTip {};
