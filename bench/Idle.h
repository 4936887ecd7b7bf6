#pragma once
#include "engine/core/objects/Component.h"

/// A component without frame functions, so it should cost no time in a frame.
class Idle : public Component {
 public:
  int Count = 0;
  std::string Label;
  std::vector<Vector3> Points;
};
