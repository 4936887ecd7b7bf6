#pragma once
#include "engine/core/objects/Component.h"

/// Has a frame step, as most effects and panels do.
class Ticking : public Component {
 public:
  int Count = 0;

 protected:
  void OnFrame() override { ++Count; }
};
