#pragma once
#include "puzzle/model/NodeType.h"

/// Delays for one kind of special piece in the bonus round after a win (see LastBonusHelper), in seconds.
struct LastBonusDelayConfig {
  NodeType Type{};
  float StartDelay = 0;    // before the first piece pops; below 0: wait until the board is at rest
  float PopItemDelay = 0;  // between the pops of two pieces of this kind
};
