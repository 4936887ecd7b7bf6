#pragma once
#include "engine/core/objects/Component.h"

/// Overrides no step, so no frame should notice it.
class Idle : public Component {
 public:
  int Count = 0;
  std::string Label;
  std::vector<Vector3> Points;
};
