#pragma once
#include "puzzle/model/NodeType.h"

/// When the special pieces of one kind go off in the last bonus.
struct LastBonusDelayConfig {
  NodeType Type{};
  float StartDelay = 0;    // below 0: when the board has come to rest
  float PopItemDelay = 0;  // between two of them
};
