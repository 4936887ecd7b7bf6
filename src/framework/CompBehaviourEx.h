#pragma once
#include "engine/core/objects/Component.h"

/// Base of the views of a puzzle scene.
class CompBehaviourEx : public Component {
 public:
  // Only a debugged game heard them.
  void Assert(bool) {}
  void FrameLog(const std::string&) {}
  bool IsAndroidHomePressed();
  bool IsAndroidReturnPressed();
};
