#pragma once
#include "engine/core/objects/Component.h"

/// Base class of the views in a puzzle scene.
class CompBehaviourEx : public Component {
 public:
  // These do nothing: their output was only meant for debugging.
  void Assert(bool) {}
  void FrameLog(const std::string&) {}
  bool IsAndroidHomePressed();
  bool IsAndroidReturnPressed();
};
