#pragma once
#include "engine/core/objects/Component.h"

/// A component with a frame function, like most effects and panels.
class Ticking : public Component {
 public:
  int Count = 0;

 protected:
  void OnFrame() override { ++Count; }
};
